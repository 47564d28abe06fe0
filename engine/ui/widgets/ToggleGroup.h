// Toggles of which at most one is on. One going on switches the others off, each reporting. Unless `allowNone` is set,
// a group with none on at the end of a frame switches its first on.
#pragma once

#include "engine/ui/widgets/Toggle.h"

namespace engine {

class ToggleGroup : public Behaviour {
public:
    bool AllowNone() const { return _allowNone; }
    void SetAllowNone(bool allow);

    bool AnyOn() const;
    std::vector<Ref<Toggle>> On() const; // in the order in which they joined
    void AllOff();
    void Register(const Ref<Toggle>& toggle); // enabled toggles do so themselves
    static void CheckAll();                   // after each frame: groups that lack one

protected:
    void OnEnabled() override { CheckSoon(); }

private:
    friend class Toggle;
    void Changed(Toggle& toggle);
    void Leave(Toggle& toggle);
    bool Needs(const Toggle& toggle) const; // it is the one that has to be on
    void CheckSoon();

    bool _allowNone = false;
    bool _toCheck = false;
    std::vector<Ref<Toggle>> _toggles;
};

} // namespace engine
