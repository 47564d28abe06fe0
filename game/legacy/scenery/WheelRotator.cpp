/*
 * Once per late frame the way moved since the last one is projected on the vehicle's axes, giving
 * the spin and, for a front wheel, the steering angle.
 */
#include "game/legacy/scenery/WheelRotator.h"

#include "engine/maths/Maths.h"

COMPONENT(WheelRotator, FIELD(_wheelRadius), FIELD(_isFrontWheel), FIELD(_maxWheelRotationY), FIELD(_root),
          FIELD(_forwardAxis), FIELD(_rightAxis), FIELD(_upAxis))

void WheelRotator::OnEnabled() {
    // Starting from the present place keeps movement made while disabled out of the first step.
    _lastPosition = Place().Position();
    _initialLocalRotation = Place().LocalRotation();
}

void WheelRotator::OnLateFrame() {
    const Vec3 moved = Place().Position() - std::exchange(_lastPosition, Place().Position());
    auto degreesAlong = [&](Vec3 axis) { return Dot(_root->DirectionToWorld(axis), moved) * _wheelRadius / Radians; };
    const float spin = degreesAlong(_forwardAxis);
    _xRotation = std::fmod(_xRotation + spin, 360.f);
    if (_isFrontWheel) {
        const float steer = degreesAlong(_rightAxis) * (spin > 0 ? -1.f : 1.f);
        _yRotation = std::clamp(_yRotation + steer, -_maxWheelRotationY, _maxWheelRotationY);
        // Without side drift the wheel straightens only as far as it rolls: from 5 with a spin of
        // 3 it goes to 2.
        if (steer == 0) _yRotation = engine::MoveTowards(_yRotation, 0, std::abs(spin));
    }
    Place().SetLocalRotation(_initialLocalRotation * Quat::About(_upAxis, _yRotation) *
                             Quat::About(Vec3::Right(), _xRotation));
}
