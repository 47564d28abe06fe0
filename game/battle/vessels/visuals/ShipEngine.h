// The hum of a vessel's engine, which rises with its speed.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/sound/Sound.h"

class PlayerController;

class ShipEngine : public engine::Behaviour {
public:
    float shipSpeedFactor = 0; // heard from 0 to 1

    void SetSpeed(float speed) { shipSpeedFactor = speed; }
    void ResetEngines() { shipSpeedFactor = 0; }
    void SetPlayerController(const Ref<PlayerController>& playerController); // the first one stays

protected:
    void OnEnabled() override;
    void OnDisabled() override { _engineSound.Stop(); }
    void OnFrame() override;

private:
    Ref<PlayerController> _playerController;
    engine::Playing _engineSound;
    float _realSpeed = 0, _realSpeedRef = 0, _lastRealSpeed = 0;
    float _sinceUpdate = 0;
};
