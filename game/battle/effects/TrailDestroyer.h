// Lets the wake of a projectile that has ended fade away, then destroys it. Disabled until then.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class ParticleSystem;
class TrailRenderer;
} // namespace engine

class TrailDestroyer : public engine::Behaviour {
public:
    Ref<engine::ParticleSystem> ParticleSystem; // or none
    Ref<engine::TrailRenderer> Trail;           // or none

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    float _particleSystemLifeTime = 0;
};
