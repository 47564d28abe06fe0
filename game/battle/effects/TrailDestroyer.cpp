/*
 * Being enabled stops the supply of both trail and particles; each frame then shortens what is
 * left of them.
 */
#include "game/battle/effects/TrailDestroyer.h"

#include "engine/core/Time.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"

COMPONENT(TrailDestroyer, FIELD(ParticleSystem, "particleSystem"), FIELD(Trail, "trail"))

void TrailDestroyer::OnEnabled() {
    if (Trail) Trail->emits = false;
    if (!ParticleSystem) return;
    ParticleSystem->Stop();
    _particleSystemLifeTime = ParticleSystem->life.y;
}

void TrailDestroyer::OnFrame() {
    if (Trail) Trail->seconds -= engine::Time::Delta;
    _particleSystemLifeTime -= engine::Time::Delta;
    // A missing trail counts as gone, and without particles their time starts at 0, so neither
    // holds up the end.
    if ((!Trail || Trail->seconds <= 0.1f) && _particleSystemLifeTime <= 0) Owner().Destroy();
}
