/*
 * Stops the system before playing it, so that a call during playback begins anew.
 */
#include "game/legacy/battle/ParticleSystemPlayer.h"

#include "engine/render/ParticleSystem.h"

COMPONENT(ParticleSystemPlayer, FIELD(_particleSystem), HANDLER(PlayParticles))

void ParticleSystemPlayer::PlayParticles() {
    _particleSystem->Stop();
    _particleSystem->Play();
}
