/*
 * Goes once through all hulls of the loaded scenes when it starts and messages those near enough.
 */
#include "game/legacy/battle/ExplosionDamage.h"

#include "engine/core/Scenes.h"
#include "game/battle/vessels/FireableBase.h"

COMPONENT(ExplosionDamage, FIELD(damage), FIELD(ExplosionDistance, "explosionDistance"))

void ExplosionDamage::OnStarted() {
    const ProjectileDamage blast(static_cast<float>(damage), 0, 0, nullptr, 0, 0, -1, Place().Position());
    // The distance loses its fraction before the comparison, so with a reach of 100 a hull at
    // 100.9 is still hit.
    for (const Ref<FireableBase>& hull : engine::Scenes::All<FireableBase>())
        if (hull && static_cast<int>(Distance(hull->Place().Position(), Place().Position())) <= ExplosionDistance)
            hull->Owner().Send("Damage", blast);
}
