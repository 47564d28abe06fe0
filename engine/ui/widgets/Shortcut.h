// Lets a key work the control on its object as a finger would: down, up and click, if a finger could reach the control
// now. So hidden, covered and locked controls behave alike on all devices.
//
//     <Shortcut action="Fire" label="#Key"/>
#pragma once

#include "engine/input/Keys.h"
#include "engine/ui/canvas/Pointers.h"

namespace engine {

class Text;

class Shortcut : public Behaviour {
public:
    static String Caption(Key key); // what is printed on it: "W", and "Z" on a French keyboard; "LMB"

    const String& Action() const { return _action; }
    void SetAction(const String& action);

protected:
    void OnCreated() override { ShowKey(); }
    void OnFrame() override;
    void OnDisabled() override { Lift(Pointer::Cancel); }

private:
    std::optional<Vec2> ReachablePoint() const;
    void Lift(Pointer::Press how);
    void ShowKey();

    String _action = ""; // a binding of assets/config/input.json
    Ref<Text> _label;    // optional: shows the key, unless fingers play
    std::optional<Pointer> _finger;
    Vec2 _pressedAt;
    bool _byFinger = false; // as the label was written
};

} // namespace engine
