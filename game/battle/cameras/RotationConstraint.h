// Pins the chosen axes of its object's world rotation, however the parent turns.
#pragma once

#include "engine/core/Behaviour.h"

class RotationConstraint : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Vec3 _rotation;
    bool _xAxis = true, _yAxis = true, _zAxis = true;
};
