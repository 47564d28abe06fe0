/*
 * Moves an element along a sine of its own timer, about the centre of a range that is measured
 * once at the start.
 */
#include "game/legacy/widgets/HandMover.h"

#include "engine/core/Time.h"

COMPONENT(HandMover, FIELD(_movementType), FIELD(range), FIELD(speed), FIELD(MoveX), FIELD(MoveY), FIELD(Reverse),
          FIELD(MoveHalfDistance))

void HandMover::OnStarted() {
    engine::UiTransform& own = engine::UiTransform::Of(*this);
    Rect rect = range->BoundsIn(own);
    // The bounds are taken relative to the element, so its anchored position is added to make a
    // target for ApplyMovement.
    _centre = rect.Centre() + own.AnchoredPosition();
    _extents = rect.Size() / 2;
    lastSinValue = std::sin(timer * speed);
}

void HandMover::OnFrame() {
    timer += engine::Time::Delta;
    float wave = std::sin(timer * speed);
    if (_movementType == HandMovementType::PING_PONG) return ApplyMovement(_centre + _extents * wave);

    bool falls = wave < std::exchange(lastSinValue, wave);
    // Two extra deltas make the falling half run three times as fast: at speed 2 the rise takes
    // about 1.57 seconds, the fall 0.52.
    if (falls)
        timer += 2 * engine::Time::Delta; // the way back passes unseen, and fast
    else if (wave >= 0 || !MoveHalfDistance)
        ApplyMovement(_centre + _extents * (Reverse ? -wave : wave));
}

void HandMover::ApplyMovement(Vec2 target) {
    engine::UiTransform& own = engine::UiTransform::Of(*this);
    Vec2 now = own.AnchoredPosition();
    // An axis that is switched off keeps its present value.
    own.SetAnchoredPosition({MoveX ? target.x : now.x, MoveY ? target.y : now.y});
}
