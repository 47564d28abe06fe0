/*
 * Gives a noise its span of life and announces it to the sonars. BeginLife sets the start and end
 * in game time and raises UpdateSoundSource; a continuous source repeats this each frame, so it
 * does not run out while its frames go on. The submarine engine's version finds its player when
 * enabled and derives its loudness from the vessel.
 */
#include "game/battle/sonar/RadialSonarSoundSource.h"

#include "engine/core/Time.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"

void RadialSonarSoundSource::SetPlayerAndInitialize(const Ref<PlayerController>& player) {
    // The player is set before the announcement, because sonars read it there to compare teams.
    _player = player;
    BeginLife();
}

void RadialSonarSoundSource::OnEnabled() {
    // A source that has begun once is not started again by being re-enabled.
    if (_initializeOnEnable && !_initialized) BeginLife();
}

void RadialSonarSoundSource::OnFrame() {
    if (_continious && _initialized) BeginLife();
}

void RadialSonarSoundSource::BeginLife() {
    _initialized = true;
    StartTime = engine::Time::Game;
    EndTime = StartTime + _duration;
    UpdateSoundSource(*this);
}

void RadialSonarSoundSourceSubmarineEngine::OnEnabled() { SetPlayerAndInitialize(Find<PlayerController>()); }

float RadialSonarSoundSourceSubmarineEngine::GetIntencity() const {
    // Until there is a vessel to ask, the configured intensity stands in.
    if (!Player() || !Player()->Ship()) return RadialSonarSoundSource::GetIntencity();
    const ShipBase& ship = *Player()->Ship();
    // A noise reduction of 1 leaves the level as it is, and 1.25 leaves three quarters of it.
    return ship.ShipDef->NoiseLevel() * (2 - ship.Stats().NoiseLevelReduction) *
           Player()->Movement()->GetMovementCoef() * Player()->ModuleBuff()->UltimateNoiseMultiplier;
}

COMPONENT(RadialSonarSoundSource, FIELD(_intencity), FIELD(_duration), FIELD(_initializeOnEnable), FIELD(_continious))
COMPONENT(RadialSonarSoundSourceSubmarineEngine, BASE(RadialSonarSoundSource))
