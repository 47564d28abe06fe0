/*
 * Takes effects from the particle pool by name, either at a place or under a parent. An empty name
 * gives an empty handle rather than a pool lookup, and `Splash` relies on that to stop early.
 */
#include "game/battle/effects/Effects.h"

#include "game/battle/sonar/RadialSonarController.h"
#include "game/battle/sonar/RadialSonarSoundSource.h"

namespace Effects {

static engine::Pooled Take(const String& name, const engine::Spawn& place) {
    return name.IsNullOrEmpty() ? engine::Pooled() : engine::Pool::Of("Particles").Take(name, place);
}

engine::Pooled Spawn(const String& name, Vec3 position, Quat rotation) {
    return Take(name, {.position = position, .rotation = rotation});
}

engine::Pooled SpawnOn(const String& name, engine::Transform& parent) {
    return Take(name, {.parent = &parent.Owner()});
}

void Splash(Vec3 position, float intensity, const Ref<PlayerController>& source) {
    engine::Pooled splash = Spawn(RadialSonarController::SplashTemplate, position);
    if (!splash) return;
    // The splash template must carry this component, as it is used without a check.
    Ref<RadialSonarSoundSource> noise = splash->Find<RadialSonarSoundSource>();
    noise->SetIntencity(intensity);
    noise->SetPlayerAndInitialize(source);
}

} // namespace Effects
