// The short way to an effect of the pool "Particles". Each goes back by its own timer.
#pragma once

#include "engine/templates/Pool.h"

class PlayerController;

namespace Effects {

engine::Pooled Spawn(const String& name, Vec3 position, Quat rotation = {}); // none for an empty name
engine::Pooled SpawnOn(const String& name, engine::Transform& parent);       // where that is, and moving with it
// A noise that sonars hear, made by that participant.
void Splash(Vec3 position, float intensity, const Ref<PlayerController>& source);

} // namespace Effects
