/*
 * Plays a looping sequence for as long as it is enabled, and restores position and scale when it
 * stops.
 */
#include "game/legacy/widgets/ImageBlinkEffect.h"

namespace Keldrath {

COMPONENT(ImageBlinkEffect, FIELD(_parent), FIELD(_target), FIELD(_speed), FIELD(_blinkInterval))

void ImageBlinkEffect::OnCreated() {
    _originalPosition = _target->LocalPosition();
    // The end mirrors the start through the parent's origin: (-100, 20) gives (100, -20).
    _endPosition = {-_originalPosition.x, -_originalPosition.y, 0};
}

void ImageBlinkEffect::OnEnabled() {
    using engine::Tween;
    PutBack();
    // `_speed` is a duration. At 1, the move takes a second, the swell the first half of it and
    // the shrinking the second; the target then jumps back and waits out the interval.
    _sequence = Tween::Sequence()
                    .Append(Tween::LocalMove(_target, _endPosition, _speed))
                    .Join(Tween::Scale(_parent, {1.2f, 1.2f, 1}, _speed / 2))
                    .Append(Tween::LocalMove(_target, _originalPosition, 0))
                    .Insert(_speed / 2, Tween::Scale(_parent, Vec3(1), _speed / 2))
                    .Pause(_blinkInterval)
                    .Loop();
}

void ImageBlinkEffect::OnDisabled() {
    // Killed first, so that the sequence cannot move things again after they are put back.
    _sequence.Kill();
    PutBack();
}

void ImageBlinkEffect::PutBack() {
    if (_target) _target->SetLocalPosition(_originalPosition);
    if (_parent) _parent->SetLocalScale(Vec3(1));
}

} // namespace Keldrath
