/*
 * Plays an effect made of particles, light, sound and camera shake each time it is enabled.
 * Creation measures each particle system's size and lifetime once; enabling then uses these to set
 * the return timer and to skip systems too small on screen. Particles are played before the light
 * is decided, because they tell whether it lights and for how long.
 */
#include "game/battle/effects/SceneSfxBase.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/sound/Sound.h"
#include "game/battle/effects/TimeOutDestroy.h"
#include "game/core/Utilities.h"
#include "game/scenery/lights/FakePointLight.h"

COMPONENT(SceneSfxBase, FIELD(_screenSpaceOffset), FIELD(_shakeDistance), FIELD(_shakingForce), FIELD(_shakingForce2),
          FIELD(_ignoreGraphicSettings), FIELD(_soundName), FIELD(_overridenParticleSystem), HANDLER(LogSizes))

void SceneSfxBase::OnCreated() {
    for (const auto& system : All<engine::ParticleSystem>(engine::Down, engine::AlsoInactive)) {
        // Keeps the systems from starting by themselves, as `OnEnabled` chooses which ones play.
        system->playsAtOnce = false;
        Part part = Measure(system);
        _baseDestroyDelay = std::max(_baseDestroyDelay, part.duration);
        // Systems under the overriding one count towards the delay only: they are started through
        // it, without the size test.
        if (_overridenParticleSystem && system->Place().IsBelow(_overridenParticleSystem->Place())) continue;
        _maxParticleSize = std::max(_maxParticleSize, part.size);
        _particleSystems.push_back(part);
    }
    // A time set on the timer itself wins over the measured one.
    if (Ref<TimeOutDestroy> timer = Find<TimeOutDestroy>(); timer && timer->GetTimer() > 0)
        _baseDestroyDelay = timer->GetTimer();
    _light = Find<FakePointLight>(engine::Down);
    if (_light) _lightIntensityDefault = _light->Intensity();
}

SceneSfxBase::Part SceneSfxBase::Measure(const Ref<engine::ParticleSystem>& system) const {
    // Growth starts at 1, so a curve that only shrinks leaves the starting size as the largest.
    float growth = 1, lastBirth = system->rate > 0 ? system->duration : 0;
    for (const engine::CurveKey& key : system->sizeOverLife.Keys()) growth = std::max(growth, key.value);
    // A burst at 0.5, repeated every 0.2 for 3 times, has its last birth at 0.9. With a delay of
    // 0.1 and a life of 2 the system lasts 3 seconds.
    for (const engine::ParticleBurst& burst : system->bursts)
        lastBirth = std::max(lastBirth, burst.time + burst.every * static_cast<float>(burst.times - 1));
    return {system, system->startSize.y * growth * Place().LocalScale().x,
            system->Enabled() ? system->delay + lastBirth + system->life.y : 0};
}

void SceneSfxBase::LogSizes() const {
    for (const Part& part : _particleSystems) Log::Info("{}.maxSize = {}", part.system->Owner().Name(), part.size);
}

void SceneSfxBase::OnEnabled() {
    if (Ref<TimeOutDestroy> timer = Find<TimeOutDestroy>()) timer->SetDelayTime(_baseDestroyDelay);
    Ref<engine::Camera> camera = Utilities::GetCamera();
    Vec3 position = Place().Position();
    bool visible = Utilities::IsPositionForSpawnEffect(position, Owner().Name(), _ignoreGraphicSettings);
    float distance = camera ? Shake(*camera) : std::numeric_limits<float>::infinity();
    bool played = visible && PlayParticles(*camera);
    if (_light && !_light->Continious) {
        // An effect out of view can still light what is near the camera. One in view whose
        // particles are all too small stays dark.
        _light->SetEnabled(played || (!visible && distance < _light->Radius()));
        if (_light->Enabled()) StartRoutine(Flash());
    }
    if (_overridenParticleSystem) _overridenParticleSystem->Play();
    if (!_soundName.IsNullOrEmpty()) engine::Sound::PlayAt(_soundName, position);
}

// Gives the camera's distance; infinite for an effect that never shakes.
float SceneSfxBase::Shake(const engine::Camera& camera) const {
    if (_shakingForce <= 0 && _shakingForce2 <= 0) return std::numeric_limits<float>::infinity();
    float distance = Distance(camera.Place().Position(), Place().Position());
    if (distance > _shakeDistance) return distance;
    // The root makes the shake drop quickly close by: at 25 of 100 units half is left, at 100
    // nothing.
    float share = 1 - std::sqrt(distance / _shakeDistance);
    Utilities::ShakeCamera(3, Vec3(0, 0, 0.1f) * (_shakingForce * share), Vec3(0.1f) * (_shakingForce2 * share), 0.1f,
                           20, 0, 1);
    return distance;
}

bool SceneSfxBase::PlayParticles(const engine::Camera& camera) {
    // Must stay ahead of `front()` below, which needs a list that is not empty.
    if (_maxParticleSize <= 0) return false;
    Vec3 middle = Place().Position(), corner = middle + camera.CameraToWorld().Direction(_screenSpaceOffset);
    Vec3 pixels = camera.WorldToScreen(corner) - camera.WorldToScreen(middle); // that one unit covers
    bool played = false;
    _lightDuration = _particleSystems.front().duration;
    for (const Part& part : _particleSystems) {
        // Compares the area on screen: 10 by 10 pixels a unit and a size of 2 give 400.
        if (!part.system || pixels.x * pixels.y * part.size * part.size <= MinParticlePixelArea) continue;
        part.system->PlayAlone();
        _lightDuration = std::min(_lightDuration, part.duration);
        played = true;
    }
    // The flash is as short as the shortest part played, though the first part counts even when
    // skipped, and lasts from 1 to 2 seconds.
    _lightDuration = std::clamp(_lightDuration, 1.f, 2.f);
    return played;
}

// Brightest half way through.
engine::Routine SceneSfxBase::Flash() {
    for (float left = _lightDuration; (left -= engine::Time::Delta) > 0;) {
        // Runs from 1 down to -1. For a duration of 2, 1.5 seconds left give 0.5 and so 0.75 of
        // the intensity; 1 second left gives all of it.
        float fromMiddle = 2 * left / _lightDuration - 1;
        _light->SetIntensity(_lightIntensityDefault * (1 - fromMiddle * fromMiddle));
        co_await engine::EndOfFrame();
    }
    _light->SetEnabled(false);
}
