/*
 * Plays or clears a list of particle systems to match isPlayed, which outlasts disabling, so that
 * enabling the object again resumes the particles.
 */
#include "game/kit/effects/UIParticlesHelper.h"

namespace Keldrath {

COMPONENT(UIParticlesHelper, FIELD(_particles), FIELD(isPlayed), HANDLER(SetIsPlayed))

void UIParticlesHelper::SetIsPlayed(bool played) {
    // A repeated value is ignored, so a screen may set it often without restarting the effect.
    if (isPlayed == played) return;
    isPlayed = played;
    Apply();
}

void UIParticlesHelper::ShowParticles() {
    for (const Ref<engine::ParticleSystem>& particles : _particles)
        if (particles) particles->Play();
}

void UIParticlesHelper::HideParticles() {
    for (const Ref<engine::ParticleSystem>& particles : _particles) {
        if (!particles) continue;
        particles->Stop();
        // Stop ends the emission; Clear also removes the particles already out.
        particles->Clear();
    }
}

} // namespace Keldrath
