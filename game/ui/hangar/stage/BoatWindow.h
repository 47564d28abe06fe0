// The part of the picture that a screen leaves free for the boat, set in its template. The hangar's camera shows the
// boat there. Of several visible ones the latest counts.
#pragma once

#include "engine/core/Behaviour.h"

class BoatWindow : public engine::Behaviour {
public:
    static Rect Shown(); // in shares of the picture; without any window all of it

protected:
    void OnEnabled() override { _visible.push_back(this); }
    void OnDisabled() override { std::erase(_visible, this); }

private:
    static inline std::vector<BoatWindow*> _visible;
};
