/*
 * Takes one finger that goes down in its rectangle and moves the knob with it until it lifts. The
 * direction is not stored but read back from the knob's position, so centring the knob also zeroes
 * the steering.
 */
#include "game/battle/controls/SimpleJoystick.h"

#include "engine/maths/Maths.h"
#include "engine/ui/layout/UiTransform.h"
#include "game/battle/controls/StickControl.h"

void SimpleJoystick::OnFrame() {
    if (const engine::Touch* held = InputHelper::GetHeldTouch(_fingerId)) {
        // A locked axis is multiplied by 0. The knob then stays within its circle: with a limit of
        // 50, (60, 80) becomes (30, 40).
        Vec2 point = _joystickBase->ToLocal(held->Position) * Vec2(!_xAxisLocked, !_yAxisLocked);
        return _joystickPoint->SetAnchoredPosition(engine::MoveTowards({}, point, GetMaxMagnitude()));
    }
    // Frees a finger that is gone before looking for a new one, so another can take over in the
    // same frame.
    Reset();
    for (const engine::Touch& touch : engine::Input::Touches())
        if (_fingerId == NoFinger && touch.Phase == engine::TouchPhase::Began &&
            engine::UiTransform::Of(*this).Contains(touch.Position))
            _fingerId = touch.Id;
}

void SimpleJoystick::Reset() {
    if (std::exchange(_fingerId, NoFinger) != NoFinger && _joystickPoint) _joystickPoint->SetAnchoredPosition({});
}

float SimpleJoystick::GetMaxMagnitude() const { return (_joystickBase->Width() - _joystickPoint->Width()) / 2; }

Vec3 SimpleJoystick::GetDirection() const {
    Vec2 travel = _joystickPoint->AnchoredPosition() / GetMaxMagnitude();
    // Written as a negation so that NaN, from a knob as wide as its base, also gives no direction.
    // Past this, (0.4, 0.8) with axis zones of 0.5 becomes (0, 0.8).
    if (!(travel.Length() > _deadZone)) return {};
    return {std::abs(travel.x) < _horizontalDeadZone ? 0 : travel.x,
            std::abs(travel.y) < _verticalDeadZone ? 0 : travel.y, 0};
}

COMPONENT(SimpleJoystick, FIELD(_joystickBase), FIELD(_joystickPoint), FIELD(_deadZone), FIELD(_verticalDeadZone),
          FIELD(_horizontalDeadZone), PLACED(engine::UiTransform))
