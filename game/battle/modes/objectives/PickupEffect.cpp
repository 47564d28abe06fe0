/*
 * Spawns the effect at its own object's position, whoever the collector was.
 */
#include "game/battle/modes/objectives/PickupEffect.h"

#include "game/battle/effects/Effects.h"

COMPONENT(PickupEffect, FIELD(_effect))

void PickupEffect::OnPickedUp(const Ref<PlayerController>&) { Effects::Spawn(_effect, Place().Position()); }
