/*
 * Works out how fast the aiming timer grows, from the curve at its present value and the weapon's
 * duration. Needs a ship with a main weapon.
 */
#include "game/battle/targeting/WeaponAimingSystem.h"

#include "engine/core/Time.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"

float WeaponAimingSystem::FillRate() const {
    constexpr float Shortest = 0.001f; // a weapon without an aiming duration locks at once
    // With the default curve and factor, a duration of 4 gives 1 * 2 / 4 = 0.5.
    return _timerToSpeedCurve(_aimingTimer) * _timerToSpeedCurveCoeff /
           std::max(_ship->MainWeapon->AimingDuration(), Shortest);
}

float WeaponAimingSystem::GainOfFrame() const {
    return FillRate() * engine::Time::Delta * AimingSpeedScale * _ship->Stats().AimingSpeedScale;
}

DATA(WeaponAimingSystem, FIELD(_timerToSpeedCurve), FIELD(_timerToSpeedCurveCoeff))
