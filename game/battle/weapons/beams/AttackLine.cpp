/*
 * Redraws both lines each frame from the current positions, so they follow moving ends.
 * SetDrawTarget has to come before OnStarted, which draws the first frame at once and would
 * destroy an object without ends.
 */
#include "game/battle/weapons/beams/AttackLine.h"

#include "engine/core/Time.h"
#include "engine/render/LineRenderer.h"

COMPONENT(AttackLine, FIELD(LineRenderer, "lineRenderer"), FIELD(LineRendererOuther, "lineRendererOuther"),
          FIELD(TimeMax, "timeMax"), FIELD(StartColor, "startColor"), FIELD(_owner), FIELD(_target),
          FIELD(_customPosition))

void AttackLine::SetDrawTarget(Ref<engine::Transform> owner, Ref<engine::Transform> target) {
    _owner = std::move(owner);
    _target = std::move(target);
}

void AttackLine::SetDrawTarget(Ref<engine::Transform> owner, Vec3 customPosition) {
    _owner = std::move(owner);
    _customPosition = customPosition;
}

void AttackLine::OnStarted() {
    _curTime = TimeMax;
    OnFrame();
}

void AttackLine::OnFrame() {
    _curTime -= engine::Time::Delta;
    // This also catches a TimeMax of 0 before the division below.
    if (!_owner || (!_target && _customPosition == Vec3()) || _curTime <= 0) return Owner().Destroy();
    float left = _curTime / TimeMax;
    Vec3 from = _owner->Position(), to = _customPosition != Vec3() ? _customPosition : _target->Position();
    LineRenderer->points = {from, to};
    LineRenderer->startColour = LineRenderer->endColour = StartColor * left;
    LineRendererOuther->points = {to - (to - from) * left, to - (to - from) * (left * 0.95f)};
    LineRendererOuther->startColour = LineRendererOuther->endColour = Colour() * left;
}
