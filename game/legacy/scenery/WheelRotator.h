// Spins a wheel by the way that its vehicle makes, and steers a front wheel by its drift to the side.
#pragma once

#include "engine/core/Behaviour.h"

class WheelRotator : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    float _wheelRadius = 1; // a factor: larger wheels spin faster
    bool _isFrontWheel = false;
    float _maxWheelRotationY = 20;
    Ref<engine::Transform> _root; // the vehicle
    Vec3 _forwardAxis{0, 0, 1}, _rightAxis{1, 0, 0}, _upAxis{0, 1, 0};

    Vec3 _lastPosition;
    Quat _initialLocalRotation;
    float _xRotation = 0, _yRotation = 0;
};
