/*
 * Turns the vessel's speed factor into the volume and pitch of a looping hum. The factor is
 * smoothed first, and the sound is touched only after a noticeable change.
 */
#include "game/battle/vessels/visuals/ShipEngine.h"

#include "engine/maths/Maths.h"
#include "engine/maths/Smooth.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/Utilities.h"

COMPONENT(ShipEngine)

void ShipEngine::SetPlayerController(const Ref<PlayerController>& playerController) {
    if (!_playerController) _playerController = playerController;
}

void ShipEngine::OnEnabled() {
    constexpr const char* Hum = "submarine_engine_01";
    if (Utilities::IsMainMenu) return engine::Sound::Stop(Hum);
    _engineSound = engine::Sound::PlayOn(Hum, &Owner());
    _engineSound.SetVolume(0); // a boat that lies still is quiet
    _realSpeed = _lastRealSpeed = 0;
}

void ShipEngine::OnFrame() {
    if (Utilities::IsMainMenu || !_playerController) return;
    // Time adds up over frames in which the bot behaviour skips the update, so the next smoothing
    // step covers the whole gap.
    _sinceUpdate += engine::Time::Delta;
    if (!_playerController->CurrentBotBehaviour()->ShouldUpdate()) return;
    _realSpeed = engine::Smooth(_realSpeed, engine::Clamp01(shipSpeedFactor), _realSpeedRef, 1, engine::NoLimit,
                                std::exchange(_sinceUpdate, 0));
    // Measured against the last value applied, not the last frame, so slow changes add up until
    // they pass 0.1.
    if (std::abs(_realSpeed - _lastRealSpeed) <= 0.1f) return;
    _engineSound.SetVolume(_realSpeed);
    // The pitch runs from 0.8 at rest to 1 at full speed.
    _engineSound.GlidePitch(_realSpeed / 5 + 0.8f, 0.01f);
    _lastRealSpeed = _realSpeed;
}
