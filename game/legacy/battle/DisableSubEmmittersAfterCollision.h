// Lets only the first particle that hits something give off others.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class ParticleSystem;
}

class DisableSubEmmittersAfterCollision : public engine::Behaviour {
public:
    void EnableSubEmitters();

protected:
    void OnParticleHit(engine::Object& other) override;

private:
    void SwapSubEmitters();

    Ref<engine::ParticleSystem> _particleSystem; // set in the template
    Ref<engine::ParticleSystem> _atBirth, _atDeath, _atHit;
    bool _disabled = false;
};
