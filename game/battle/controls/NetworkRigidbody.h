// Keeps a vessel's body in step across the room. Copies are pulled towards the pose that the owner sent, the faster the
// larger the error, or jump there after a `Teleport`. While the owner is not heard, they coast on for a second.
#pragma once

#include "game/net/rooms/NetworkView.h"

namespace engine {
class Body;
}

class NetworkRigidbody : public engine::Behaviour, public IObserved {
public:
    static constexpr int MAX_SEND_TELEPORT_EVENTS = 5; // repeats, since the stream may lose updates

    void Teleport() { _teleport = true; }

    void WriteState(rooms::StreamWriter& state) override;
    void ReadState(rooms::StreamReader& state) override;

protected:
    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    // Units and degrees a second, at the critical error.
    float _movementInterpolateSpeed = 1, _rotationInterpolateSpeed = 1;
    float _criticalMovementMagnitude = 10, _criticalAngle = 5;

    Ref<engine::Body> _rigidbody;
    Ref<NetworkView> _view;
    bool _teleport = false;
    int _currSendteleportEvents = 0;
    Vec3 _networkPosition, _networkVelocity;
    Quat _networkRotation;
    float _lastSync = 0;
    float _additionalMovementFactor = 0, _additionalRotationFactor = 0;
};
