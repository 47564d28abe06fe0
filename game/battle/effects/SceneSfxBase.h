// The root of an effect such as a blast. Each time it is taken from the pool it shakes a near camera, plays its sound,
// and plays those of its particle systems that would be seen, with a flash of light. Without a delay of its own, the
// timer beside it waits for the last particle.
#pragma once

#include "engine/core/Behaviour.h"

class FakePointLight;
namespace engine {
class ParticleSystem;
}

class SceneSfxBase : public engine::Behaviour {
public:
    static constexpr float MinParticlePixelArea = 10;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopRoutines(); }

private:
    struct Part {
        Ref<engine::ParticleSystem> system;
        float size, duration; // of its largest particle; until its last one is gone
    };

    Part Measure(const Ref<engine::ParticleSystem>& system) const;
    void LogSizes() const;
    float Shake(const engine::Camera& camera) const;
    bool PlayParticles(const engine::Camera& camera);
    engine::Routine Flash();

    // Set in the template.
    Vec3 _screenSpaceOffset{1, 1, 0};
    float _shakeDistance = 100, _shakingForce = 3, _shakingForce2 = 3; // of the camera's position and of its rotation
    bool _ignoreGraphicSettings = false;                               // else it shows nothing at quality 0 and 1
    String _soundName = "";
    Ref<engine::ParticleSystem> _overridenParticleSystem; // plays with its children, seen or not

    std::vector<Part> _particleSystems;
    float _maxParticleSize = 0;
    Ref<FakePointLight> _light;
    float _lightIntensityDefault = 0, _lightDuration = 1;
    float _baseDestroyDelay = 0;
};
