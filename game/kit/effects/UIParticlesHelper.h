// Particles that draw the eye to something: a screen switches them on and off.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/ParticleSystem.h"

namespace Keldrath {

class UIParticlesHelper : public engine::Behaviour {
public:
    bool IsPlayed() const { return isPlayed; }
    void SetIsPlayed(bool played);
    void ShowParticles();
    void HideParticles(); // at once, with those in the air

protected:
    void OnEnabled() override { Apply(); }
    void OnDisabled() override { HideParticles(); }

private:
    void Apply() { isPlayed ? ShowParticles() : HideParticles(); }

    List<Ref<engine::ParticleSystem>> _particles;
    bool isPlayed = false;
};

} // namespace Keldrath
