// The soft shadow of the hull on its object, which falls straight down and gets weaker and wider on its way. SeabedLight
// draws it in a battle, a DockShadow in the dock. It comes and goes with the object, as for a boat that is hidden.
#pragma once

#include "engine/core/Behaviour.h"

class HullShadow : public engine::Behaviour {
public:
    static std::span<HullShadow* const> Seen(); // those enabled; none at the lowest quality

    // Where it lies on the ground at a height: an ellipse, darkest in its middle.
    struct Blot {
        Vec2 middle, ahead; // the latter of length 1
        float halfWidth, halfLength, strength;
    };
    Blot On(float ground) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Vec2 _size{0, 0}; // width and length; as its mesh has them unless set
    float _fades = 0; // seconds until it is gone, as with a wreck; 0: it stays
    float _since = 0;

    static inline std::vector<HullShadow*> _all;
};
