// Damage on its way to a hull: how much, from whom, and of what kind. Made by projectiles, hazards and statuses; read
// by `FireableBase` and the floating numbers, which tell the kinds apart by `TypeOfDamage`.
#pragma once

#include "base/Ref.h"
#include "base/Vec.h"
#include "game/battle/player/StatusType.h"

class PlayerController;

ENUM_HERE(DamageType, Projectile, Status)

struct DamageBase {
    Ref<PlayerController> SourcePlayerController; // or none
    DamageType TypeOfDamage = DamageType::Projectile;
    float Value = 0;
    int SourceViewId = -1;
};

struct ProjectileDamage : DamageBase {
    ProjectileDamage() = default;
    // Rolls for a critical hit, unless its chance is 0.
    ProjectileDamage(float value, int16_t weaponIndex, int16_t projectileIndex, Ref<PlayerController> source,
                     float critChance, float critMultiplier, int viewId, Vec3 damagePoint);

    bool IsCritical = false;
    bool IsAOE = false;
    int16_t WeaponIndex = 0, ProjectileIndex = 0; // rows of the battle tables
    Vec3 DamagePoint;
};

struct StatusDamage : DamageBase {
    StatusDamage(float value, Ref<PlayerController> source, ::StatusType statusType, int viewId)
        : DamageBase{std::move(source), DamageType::Status, value, viewId}, StatusType(statusType) {}

    ::StatusType StatusType;
};
