// Turns its object towards a target and swims after it, as the whale does.
#pragma once

#include "engine/core/Behaviour.h"

class TargetFollower : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Ref<engine::Transform> _target;
    float _maxVelocity = 0.5f;
};
