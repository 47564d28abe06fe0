// Lets its object bob and sway. The forces are steps a frame, so it swings wider at a higher frame rate.
#pragma once

#include "engine/core/Behaviour.h"

class SinusMovement : public engine::Behaviour {
public:
    Vec3 Speed{1, 1, 1}; // radians a second
    Vec3 Force{1, 1, 1}, RotateForce{1, 1, 1};
    bool Rotate = false;

protected:
    void OnLateFrame() override;
};
