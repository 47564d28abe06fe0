// Moves a participant's vessel through the water: thrust by a stepped throttle, rising and diving, turning, drag and
// self-righting. Only the copy whose view is owned here applies forces; the others follow their `NetworkRigidbody` and
// use this for hints, body tilt and the engine's effect.
#pragma once

#include "game/net/rooms/RegistredPunBehaviour.h"

class NetworkView;
class PlayerController;
class PlayerInput;
class ShipBase;
namespace engine {
class Body;
}

class PlayerMovement : public RegistredPunBehaviour {
public:
    static constexpr float ThrottleStep = 0.5f;

    float AngularSpeedDelta = 0;    // since the step before
    float BoatMovementCoef = 0;     // on copies as the owner sent it
    float _tutorialOrientSpeed = 1; // the training battle turns faster

    const Ref<PlayerController>& Player() const;

    // ---- the throttle, -0.5 to 1; with `clampReverse` 0 to 1. Under a boost it is always full.
    void SetThrusterValue(float value, bool clampReverse = false);
    void AddThrusterValue(float delta, bool clampReverse = false) {
        SetThrusterValue(_currentThruster + delta, clampReverse);
    }
    void TransmissionUp() { AddThrusterValue(ThrottleStep); }
    void TransmissionDown() { AddThrusterValue(-ThrottleStep); }
    void ResetToDefaultTransmission() { _currentThruster = 0; }
    void SetBoost(float multiplier);
    int GetCurrentTransmissionIndex() const; // 0 reverse, 1 stop, 2 half, 3 full
    float GetNormalizedShipSpeed() const { return _currentThruster; }

    float GetMovementCoef(); // how hard the engines work, 0 to 1: what the sonar hears
    void SetMovementCoef(float coef) { BoatMovementCoef = coef; }

    void OnShipLoaded();
    void SetActive(bool enginesWork) { _isActive = enginesWork; }
    void ResetMovement();
    void OnCollision();
    void SetVelocity(float x, float y, float z);
    bool ShipIsMoving() const { return _shipIsMoving; }
    void SetShipIsMoving(bool moving);

    float GetSpeed() const; // in tenths of a unit a second, negative astern
    float AngularSpeed() const { return GetAngularVelocity().Length(); }
    Vec3 GetAngularVelocity() const;
    Vec3 GetApproximateVelocity() const { return _approximateVelocity; } // zero unless simulated here
    float GetNormalizedDescendSpeed() const;
    float GetNormalizedTorqueSpeed() const { return _currTorque / _maxTorgueSpeed; }

protected:
    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnFrame() override;

private:
    void Propel(const ShipBase& ship);
    void Steer(const ShipBase& ship);
    void RightItself(const ShipBase& ship);
    void ShowMotion(ShipBase& ship, float seconds);
    void ShowHints(bool shown);
    float Engines() const { return _isActive ? 1 : 0; }

    // Optional arrows that show the local player's steering.
    Ref<engine::Object> _movementHintRoot, _rotationLeftHint, _rotationRightHint, _movementUpHint, _movementDownHint;

    mutable Ref<PlayerController> _player;
    Ref<PlayerInput> _playerInput;
    Ref<engine::Body> _rigidbody;
    Ref<NetworkView> _view;
    float _currentThruster = 0, _movementSpeedMultiplier = 1;
    bool _shipIsMoving = false, _isActive = true;
    float _previousAngularSpeed = 0;
    Vec3 _previousPosition, _approximateVelocity;
    float _baseAngularDrag = 0, _maxDrag = 0, _minDrag = 0;
    float _inertiaDrag = 1;
    float _maxDescendSpeed = 1, _currTorque = 0, _maxTorgueSpeed = 1;
    float _sinceUpdate = 0;
};
