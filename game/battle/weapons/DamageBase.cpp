/*
 * Settles while the damage is made whether the shot is critical, so later copies share that
 * result.
 */
#include "game/battle/weapons/DamageBase.h"

#include "engine/maths/Random.h"

ProjectileDamage::ProjectileDamage(float value, int16_t weaponIndex, int16_t projectileIndex,
                                   Ref<PlayerController> source, float critChance, float critMultiplier, int viewId,
                                   Vec3 damagePoint)
    : DamageBase{std::move(source), DamageType::Projectile, value, viewId},
      IsCritical(critChance > 0 && engine::Random::Shared().Value() <= critChance), WeaponIndex(weaponIndex),
      ProjectileIndex(projectileIndex), DamagePoint(damagePoint) {
    // The base already holds the plain value: 100 at a multiplier of 1.5 becomes 150.
    if (IsCritical) Value *= critMultiplier;
}
