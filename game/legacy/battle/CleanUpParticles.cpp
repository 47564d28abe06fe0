/*
 * Purges each listed name from the pools once, when the component starts.
 */
#include "game/legacy/battle/CleanUpParticles.h"

#include "engine/templates/Pool.h"

COMPONENT(CleanUpParticles, FIELD(ToRemove, "toRemove"))

void CleanUpParticles::OnStarted() {
    for (const String& name : ToRemove) engine::Pool::PurgeEverywhere(name);
}
