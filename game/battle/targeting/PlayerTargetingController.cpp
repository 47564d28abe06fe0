/*
 * Update sets the aim direction and the point along it from the camera rig, and the other methods
 * measure against these two values. The distance comes from the current target if there is one,
 * else from a ray, else from the default. SetOwner must come first, as the target is looked up
 * through the owner.
 */
#include "game/battle/targeting/PlayerTargetingController.h"

#include "engine/maths/Maths.h"
#include "engine/maths/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "game/battle/cameras/CameraControl.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/targeting/Targetable.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"

void PlayerTargetingController::SetOwner(const Ref<PlayerController>& owner) {
    _owner = owner;
    _targetDirection = owner->Place().Forward();
    // An empty set counts as "not configured" and would let the ray hit nothing.
    if (aimRaycastLayermask == engine::LayerSet()) aimRaycastLayermask = engine::Layers::Of("Foreground");
}

void PlayerTargetingController::Update() {
    Ref<CameraControl> rig = Utilities::GetCameraControl();
    // Without a rig the last point and direction stay in force.
    if (!rig) return;
    _targetDirection = rig->GetUnjitteredForward();
    // The point lies on the view axis and not on the hull: a target 320 away gives the point 320
    // straight ahead, even if the target is off to the side.
    _targetPoint = rig->GetUnjitteredPosition() + _targetDirection * CalculateDistanceToTarget(*rig);
}

std::optional<Vec3> PlayerTargetingController::TargetHull() const {
    const PlayerTargetableSearcher& searcher = *_owner->TargetableSearcher();
    // HasTarget guards the chain below against a missing target, but the target's ship and hull
    // must exist.
    if (!searcher.HasTarget()) return {};
    return searcher.CurrentTarget->Target->Player()->Ship()->ShipHull->Place().Position();
}

float PlayerTargetingController::CalculateDistanceToTarget(const CameraControl& rig) const {
    Vec3 eye = rig.GetUnjitteredPosition();
    if (std::optional<Vec3> hull = TargetHull()) return Distance(eye, *hull);
    auto rock = engine::Physics::Ray(eye, rig.GetUnjitteredForward(), engine::Physics::Far, aimRaycastLayermask,
                                     engine::Triggers::Ignore);
    return rock ? rock->distance : DefaultFocalDistance;
}

float PlayerTargetingController::CalculateDistanceToTarget(const engine::Camera& camera) const {
    std::optional<Vec3> hull = TargetHull();
    return hull ? Distance(camera.Place().Position(), *hull) : DefaultFocalDistance;
}

float PlayerTargetingController::CalculateFocalDistance(const CameraControl& rig) const {
    // Measured to the point of the last Update, so it changes as the rig moves on.
    return Distance(rig.GetUnjitteredPosition(), _targetPoint);
}

Vec3 PlayerTargetingController::GetTargetPoint() const {
    if (!_owner->IsBot()) return _targetPoint;
    return _owner->Place().Position() + engine::Random::Shared().OnSphere() * DefaultFocalDistance;
}

Vec3 PlayerTargetingController::GetDirection() const {
    if (_owner->IsBot() || _owner->DisconnectedPlayer()) return engine::Random::Shared().OnSphere();
    return (_targetPoint - _owner->Place().Position()).Normalized();
}

float PlayerTargetingController::AngleError() const {
    Ref<engine::Camera> camera = Utilities::GetCamera();
    // The stored steady direction is compared with where the camera really looks.
    // DefaultAimingSystem turns this angle into its penalty.
    return camera ? engine::Angle(_targetDirection, camera->Place().Forward()) : 0;
}

Vec2 PlayerTargetingController::AimingDirectionToViewportPoint() const {
    return Utilities::GetCamera()->WorldToViewport(_targetPoint).XY();
}

Vec3 PlayerTargetingController::CurrentDirectionToViewportPoint() const {
    return Utilities::GetCameraControl()->WorldToUnjitteredViewport(_targetPoint);
}

DATA(PlayerTargetingController, FIELD(aimRaycastLayermask))
