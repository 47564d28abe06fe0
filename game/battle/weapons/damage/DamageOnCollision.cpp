/*
 * Answers the taking of a pickup with a hit, an explosion and a splash. The damage is dealt only
 * where the victim is this client's own player, the effects wherever the call arrives.
 */
#include "game/battle/weapons/damage/DamageOnCollision.h"

#include "game/battle/effects/Effects.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"

COMPONENT(DamageOnCollision, FIELD(_damage), FIELD(_explosionSfx))

// Every client sees the vessel touch it, and one hit is enough.
void DamageOnCollision::OnPickedUp(const Ref<PlayerController>& victim) {
    constexpr float Loudness = 50;
    // The hit is placed at the victim, the effects below at the trap itself.
    ProjectileDamage damage(_damage, 0, 0, victim, 0, 0, -1, victim->Place().Position());
    if (victim->IsMine()) victim->Ship()->Fireable()->Damage(damage, false, true);
    Effects::Spawn(_explosionSfx, Place().Position(), Place().Rotation());
    Effects::Splash(Place().Position(), Loudness, victim);
}
