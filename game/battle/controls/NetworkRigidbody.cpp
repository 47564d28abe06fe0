/*
 * The owner's `WriteState` sends pose, velocities and the teleport flag, and `ReadState` must read
 * them in the same order. A copy's body takes the velocities at once, but the pose only becomes a
 * target, which `OnPhysicsStep` approaches step by step. The speed is worked out when a state
 * arrives and holds until the next.
 */
#include "game/battle/controls/NetworkRigidbody.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/physics/Body.h"

using engine::Time;

// In proportion up to the critical error, and much more beyond it.
static float CorrectionFactor(float error, float critical) {
    // With a critical error of 10, an error of 5 gives 0.5 and one of 20 gives 4. The critical
    // value must not be zero.
    float share = error / critical;
    return share > 1 ? share * share : share;
}

void NetworkRigidbody::OnCreated() {
    _rigidbody = Find<engine::Body>();
    _view = Find<NetworkView>();
}

void NetworkRigidbody::WriteState(rooms::StreamWriter& state) {
    state.Write(Place().Position());
    state.Write(Place().Rotation());
    state.Write(_rigidbody->Velocity());
    state.Write(_rigidbody->AngularVelocity());
    state.Write(_teleport);
    // The flag is already written, and the count is compared before it grows, so six states carry
    // it: the first and five repeats.
    if (_teleport && _currSendteleportEvents++ >= MAX_SEND_TELEPORT_EVENTS) {
        _teleport = false;
        _currSendteleportEvents = 0;
    }
}

void NetworkRigidbody::ReadState(rooms::StreamReader& state) {
    _networkPosition = state.Read<Vec3>();
    _networkRotation = state.Read<Quat>().Normalized();
    _networkVelocity = state.Read<Vec3>();
    _rigidbody->SetVelocity(_networkVelocity);
    _rigidbody->SetAngularVelocity(state.Read<Vec3>());
    _lastSync = Time::Game;
    if (state.Read<bool>()) return _rigidbody->Teleport(_networkPosition, _networkRotation);
    _additionalMovementFactor =
        CorrectionFactor(Distance(Place().Position(), _networkPosition), _criticalMovementMagnitude);
    _additionalRotationFactor = CorrectionFactor(engine::Angle(Place().Rotation(), _networkRotation), _criticalAngle);
}

void NetworkRigidbody::OnPhysicsStep() {
    constexpr float LateAfter = 2 / RoomClient::StreamsPerSecond, StaleAfter = 1; // seconds
    float silence = Time::Game - _lastSync;
    // Zero means that no state has arrived yet, so there is no target. The owner's own body is
    // left to its physics.
    if (_lastSync == 0 || silence >= StaleAfter || _view->IsMine()) return;
    if (silence >= LateAfter) _networkPosition += _networkVelocity * Time::Step; // it will have sailed on
    // At speed 1, a factor of 0.5 closes half a unit a second. `MoveTowards` stops at the target,
    // so a large factor cannot overshoot.
    float units = Time::Step * _movementInterpolateSpeed * _additionalMovementFactor;
    float degrees = Time::Step * _rotationInterpolateSpeed * _additionalRotationFactor;
    Place().SetPositionAndRotation(engine::MoveTowards(Place().Position(), _networkPosition, units),
                                   engine::RotateTowards(Place().Rotation(), _networkRotation, degrees));
}

COMPONENT(NetworkRigidbody, FIELD(_movementInterpolateSpeed), FIELD(_rotationInterpolateSpeed),
          FIELD(_criticalMovementMagnitude), FIELD(_criticalAngle))
