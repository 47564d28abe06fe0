// Where a participant aims: for the local player along the steady camera, as far as the target or the first rock. A
// record in the participant's template.
#pragma once

#include "engine/core/Layers.h"

class CameraControl;
class PlayerController;
namespace engine {
class Camera;
}

class PlayerTargetingController {
public:
    static constexpr float DefaultFocalDistance = 500;

    void SetOwner(const Ref<PlayerController>& owner);
    void Update(); // after the camera has moved

    Vec3 GetTargetPoint() const; // for a bot a new random one each time
    Vec3 GetDirection() const;
    float AngleError() const;
    float CalculateFocalDistance(const CameraControl& rig) const;
    float CalculateDistanceToTarget(const CameraControl& rig) const;
    float CalculateDistanceToTarget(const engine::Camera& camera) const;
    Vec2 AimingDirectionToViewportPoint() const;
    Vec3 CurrentDirectionToViewportPoint() const;

private:
    std::optional<Vec3> TargetHull() const;

    engine::LayerSet aimRaycastLayermask; // "Foreground" unless the template names others

    Ref<PlayerController> _owner;
    Vec3 _targetPoint, _targetDirection;
};
