/*
 * Sends "Damage" once, at its start, to the object of each hull within reach. The distance loses
 * its fraction before it is compared, so with an `ExplosionDistance` of 10 a hull at 10.9 is still
 * hit.
 */
#include "game/battle/weapons/damage/ExplosionDamage.h"

#include "engine/core/Scenes.h"
#include "game/battle/vessels/FireableBase.h"

COMPONENT(ExplosionDamage, FIELD(damage), FIELD(ExplosionDistance, "explosionDistance"))

void ExplosionDamage::OnStarted() {
    for (const Ref<FireableBase>& hull : engine::Scenes::All<FireableBase>())
        if (hull && static_cast<int>(Distance(hull->Place().Position(), Place().Position())) <= ExplosionDistance)
            hull->Owner().Send("Damage", damage);
}
