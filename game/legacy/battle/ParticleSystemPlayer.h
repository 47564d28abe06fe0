// Lets a clip or a button play a particle system again.
#pragma once

#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
}

class ParticleSystemPlayer : public engine::Component {
public:
    void PlayParticles();

private:
    Ref<engine::ParticleSystem> _particleSystem; // set in the template
};
