// The back key, which is Escape or the device's own, belongs to what lies on top: of all components that hear it, the
// one in front on the canvases gets it alone. One that has no use for it now lets it pass to what lies beneath.
//
// On a button the component BackKey presses that; on a screen it keeps the key from what lies beneath:
//
//     <use template="widgets/IconButton" name="Close"><BackKey/></use>
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {

class IBackKey {
public:
    virtual bool OnBackKey() = 0; // whether it was meant for it

protected:
    ~IBackKey() = default;
};

class BackKey : public Behaviour, public IBackKey {
public:
    Event<> OnPress;

    bool OnBackKey() override;
    static void EndAt(Object& screen);    // the key does not pass it
    static void PressFor(Object& screen); // as if it were pressed with that screen on top

    static void Dispatch(); // step 5
};

} // namespace engine
