// The battle's orbit camera. After each frame it turns by the look input and the aim assistance, and hangs behind a
// pivot above the vessel, on an arm that rock and the surface shorten. Whoever needs the frame's final view listens to
// `OnCameraTargetingLateUpdate`.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/core/Layers.h"

class CameraFovControl;
class InputHandler;
class PlayerTargetableSearcher;
class ShipBase;
class Targetable;
class UIPlayerShipHud;
namespace engine {
class Body;
}

class CameraTargetingControl : public engine::Behaviour {
public:
    static inline Ref<CameraTargetingControl> Instance;
    static inline Event<> OnCameraTargetingLateUpdate; // every frame, also while it follows nothing

    bool CameraLocked = false; // takes no look input

    void SetStatus(bool active) { _active = active; }
    void AttachCamera(const Ref<ShipBase>& ship); // the view keeps its direction
    void SetSpectatorMode(bool on) { _isInSpectatorMode = on; }
    void SetTargetableSearcher(const Ref<PlayerTargetableSearcher>& searcher) { _playerTargetableSearcher = searcher; }
    void Reset(float yaw);

    bool IsTrackingTarget() const { return _isTrackingTarget; }
    float CameraAimingDeltaAngle() const { return _cameraAimingDeltaAngle; }
    const Ref<::CameraFovControl>& CameraFovControl() const { return _cameraFovControl; }

    // Turns the view to something for a while, whatever the player does.
    void SetLookTime(float seconds) { lookTime = seconds; } // of the next look
    void LookAt(const Ref<engine::Transform>& target);

    // Pairs of angles are yaw and pitch.
    void SetRotation(Vec2 azimuthElevation, bool instantly);
    Vec2 CalculateLookRotation(Vec3 lookPos) const;
    Vec2 CalculateDeltaAnglesToTarget(); // pitch and yaw that bring the target back to where the player left it
    static Vec3 CalculateDirectionAngleDelta(Vec3 from, Vec3 to);
    static Vec3 CalculateEulerAnglesDelta(Vec3 from, Vec3 to);
    // The top speed of a body with that drag.
    static float GetFinalVelocity(float velocityChange, float drag);
    static float GetFinalVelocityFromAcceleration(float acceleration, float drag);

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    static constexpr float DefaultLookTime = 3;

    void UpdateTarget();
    Vec2 LookInput() const;
    bool IsAiming() const;
    Vec2 AimAssistance();
    Ref<Targetable> SearchersTarget() const;
    void LookForTheAutopilot();
    void Rotate();
    void ChooseArmLength();
    void DuckUnderObstacles();
    float RoomForArm() const;
    engine::Routine TimedLooking(Ref<engine::Transform> target, float seconds);

    Ref<engine::Transform> MainNode, OrbitNode; // the first turns, the second is the arm's end
    Vec2 CameraRotationMin{-80, 80};            // limits of the pitch
    float Acceleration = 10;
    bool DetectCollision = true, TeleporOnHit = true;
    float CollisionRadius = 2;
    engine::LayerSet _cameraCollisionLayerMask;

    // Of the vessel that it follows.
    Ref<ShipBase> currShip;
    Ref<engine::Transform> Target; // the pivot
    Ref<engine::Body> PlayerRigidbody;
    Ref<PlayerTargetableSearcher> _playerTargetableSearcher;
    Ref<UIPlayerShipHud> _playerShipHud;

    float distance = 5, DistanceMin = 5, DistanceMax = 15; // the wanted arm
    float _distance = 0;                                   // the present one
    float _targetDistance = 0, _baseTargetDistance = 0;    // the pivot's height, and that in open water

    Ref<InputHandler> _input;
    Ref<::CameraFovControl> _cameraFovControl;
    Vec2 _targetRotationEuler;
    float _cameraAimingDeltaAngle = 0;
    Ref<Targetable> _lastTargetable;
    Vec3 _initialAnglesToTarget;
    bool _active = false, _isInSpectatorMode = false, _isTrackingTarget = false, _isLookingAtTargetRect = false;
    bool _playerAims = false, _aimedLastFrame = false;
    float _lookedAround = 0; // when the player last did, in game time
    float lookTime = DefaultLookTime;
    engine::Running _look;
};
