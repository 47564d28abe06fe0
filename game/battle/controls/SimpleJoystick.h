// The steering joystick: a finger that goes down in its rectangle drags the knob around the middle of the base.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class UiTransform;
}

class SimpleJoystick : public engine::Behaviour {
public:
    Vec3 GetDirection() const; // each axis 0, or from its dead zone to 1
    void SetAxisLocked(bool x, bool y) { _xAxisLocked = x, _yAxisLocked = y; }
    void Reset();
    float GetMaxMagnitude() const;

protected:
    void OnFrame() override;
    void OnDisabled() override { Reset(); }

private:
    static constexpr int NoFinger = -1;

    Ref<engine::UiTransform> _joystickBase, _joystickPoint;
    float _deadZone = 0.15f, _verticalDeadZone = 0.5f, _horizontalDeadZone = 0.5f;

    int _fingerId = NoFinger;
    bool _xAxisLocked = false, _yAxisLocked = false;
};
