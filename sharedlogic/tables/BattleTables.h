// The three tables that only battles read: boats as vessels, projectiles and weapons. Code reads the columns through
// the functions named after them, without the underscore.
#pragma once

#include "sharedlogic/tables/TableEnums.h"

// Two kinds of column stand here. Those without an underscore, such as Health and Speed, are read
// as plain fields; those with one are read through a function of ShipDef. A new underscored column
// therefore needs a function there as well. _turretWeaponIds holds several ids in one cell,
// separated by commas, and _maxTorqueX is a whole number although callers receive a float.
RECORD(S, ShipColumns, (NoKey, Id, String), (NoKey, Prefab, String), (NoKey, Health, int32_t), (NoKey, Speed, int32_t),
       (NoKey, VerticalSpeed, float), (NoKey, SonarRadius, float), (NoKey, SonarVisualRadius, float),
       (NoKey, _idleInertiaScale, float), (NoKey, _noiseLevel, float), (NoKey, SonarSensitivity, float),
       (NoKey, _sonarCorrectionCoef, float), (NoKey, _sonarWorkingDistance, float), (NoKey, _minStatusChance, float),
       (NoKey, _turretWeaponIds, String), (NoKey, _ultId, String), (NoKey, _shipMass, float), (NoKey, _baseDrag, float),
       (NoKey, _baseAngDrag, float), (NoKey, _minDrag, float), (NoKey, _maxDrag, float), (NoKey, _maxTorqueX, int32_t),
       (NoKey, _movementOrientEnginePowerMax, float), (NoKey, _movementStability, float),
       (NoKey, _movementStabilizeSpeed, float), (NoKey, _throttleStyle, ThrottleStyle))

namespace S {
// Adds functions to the row but no data of its own, so whatever fills ShipColumns has filled the
// whole boat. Apart from the torque cast and the splitting of the weapon ids, the column functions
// hand the cell on unchanged.
struct ShipDef : ShipColumns {
    float IdleInertiaScale() const { return _idleInertiaScale; }
    float NoiseLevel() const { return _noiseLevel; }
    float SonarCorrectionCoef() const { return _sonarCorrectionCoef; }
    float SonarWorkingDistance() const { return _sonarWorkingDistance; }
    float MinStatusChance() const { return _minStatusChance; }
    // Refers to the string inside this row. Copy it if it has to outlive the row.
    const String& UltId() const { return _ultId; }
    float ShipMass() const { return _shipMass; }
    float BaseDrag() const { return _baseDrag; }
    float BaseAngDrag() const { return _baseAngDrag; }
    // Neither limit is checked against the other here, so a row with MinDrag above MaxDrag would
    // pass through as it stands.
    float MinDrag() const { return _minDrag; }
    float MaxDrag() const { return _maxDrag; }
    // The column holds an int32_t. A float represents whole numbers exactly up to 16777216; beyond
    // that the cast may round.
    float MaxTorqueX() const { return static_cast<float>(_maxTorqueX); }
    float MovementOrientEnginePowerMax() const { return _movementOrientEnginePowerMax; }
    float MovementStability() const { return _movementStability; }
    float MovementStabilizeSpeed() const { return _movementStabilizeSpeed; }
    ::S::ThrottleStyle ThrottleStyle() const { return _throttleStyle; }
    // The same for every boat.
    ShipDisplaySizeClass Type() const { return ShipDisplaySizeClass::Frigate; }
    // This and the next two functions have no column behind them, so editing the table cannot
    // change their answers. Giving one boat its own value takes a new column in ShipColumns too.
    String PropertyId() const { return ""; }
    String LockerId() const { return ""; }
    bool IsInShop() const { return true; }
    // In the order of the slots. Blanks count.
    std::vector<String> TurretWeaponIds() const { return _turretWeaponIds.Split(','); }
};
} // namespace S

// Damage, explosive radius and spewer amount are whole numbers, while speeds, times, chances and
// the other radii are floats. _spewerProjectileDefId and _statusId hold ids as text, not
// references to other rows.
RECORD(S, ProjectileColumns, (NoKey, _id, String), (NoKey, _prefabId, String), (NoKey, _speed, float),
       (NoKey, _timeToLive, float), (NoKey, _switchDuration, float), (NoKey, _damage, int32_t),
       (NoKey, _weaponDmgMulLightBoats, float), (NoKey, _weaponDmgMulHeavyBoats, float), (NoKey, _critChance, float),
       (NoKey, _critMultiplier, float), (NoKey, _explosiveRadius, int32_t), (NoKey, _damagesEveryoneInExplRadius, bool),
       (NoKey, _spewerAmount, int32_t), (NoKey, _fireRange, float), (NoKey, _spewerProjectileDefId, String),
       (NoKey, _projectileRadius, float), (NoKey, _guidanceAngularSpeed, float),
       (NoKey, _launchGuidanceAngularSpeed, float), (NoKey, _launchGuidanceAngularTime, float),
       (NoKey, _maxLaunchGuidanceAngularTime, float), (NoKey, _statusId, String), (NoKey, _statusDuration, float),
       (NoKey, _statusChance, float), (NoKey, _statusValue, float), (NoKey, _launchEffectName, String),
       (NoKey, _isTorpedo, bool), (NoKey, _startSpeedCurveID, String),
       (NoKey, _spewerSpawnDistribution, SpewerSpawnDistribution), (NoKey, _detonateRadius, float),
       (NoKey, _damageTargetInDetonateRadius, bool))

namespace S {
// Has one function for every column and computes nothing: multipliers, chances and limits come out
// raw, and combining them is left to the caller. A column added above stays out of reach of code
// that follows this convention until it gets its function here.
struct ProjectileDef : ProjectileColumns {
    const String& Id() const { return _id; }
    const String& PrefabId() const { return _prefabId; }
    float Speed() const { return _speed; }
    float TimeToLive() const { return _timeToLive; }
    float SwitchDuration() const { return _switchDuration; }
    // An int32_t, so dividing it by another integer drops the fraction: 5 / 2 gives 2. Convert to
    // float before scaling.
    int32_t Damage() const { return _damage; }
    // Not applied by Damage(). With a damage of 40 and a multiplier of 1.5, Damage() still returns
    // 40, and the caller has to arrive at 60.
    float WeaponDmgMulLightBoats() const { return _weaponDmgMulLightBoats; }
    float WeaponDmgMulHeavyBoats() const { return _weaponDmgMulHeavyBoats; }
    // Returned as the table has it, without clamping to a range.
    float CritChance() const { return _critChance; }
    float CritMultiplier() const { return _critMultiplier; }
    int32_t ExplosiveRadius() const { return _explosiveRadius; }
    bool DamagesEveryoneInExplRadius() const { return _damagesEveryoneInExplRadius; }
    int32_t SpewerAmount() const { return _spewerAmount; }
    float FireRange() const { return _fireRange; }
    // Only the id of a projectile row. The caller has to find the row and deal with an id that
    // matches none.
    const String& SpewerProjectileDefId() const { return _spewerProjectileDefId; }
    float ProjectileRadius() const { return _projectileRadius; }
    float GuidanceAngularSpeed() const { return _guidanceAngularSpeed; }
    float LaunchGuidanceAngularSpeed() const { return _launchGuidanceAngularSpeed; }
    float LaunchGuidanceAngularTime() const { return _launchGuidanceAngularTime; }
    // LaunchGuidanceAngularTime is not limited by this value here; both are handed out
    // independently.
    float MaxLaunchGuidanceAngularTime() const { return _maxLaunchGuidanceAngularTime; }
    const String& StatusId() const { return _statusId; }
    float StatusDuration() const { return _statusDuration; }
    float StatusChance() const { return _statusChance; }
    float StatusValue() const { return _statusValue; }
    const String& LaunchEffectName() const { return _launchEffectName; }
    bool IsTorpedo() const { return _isTorpedo; }
    const String& StartSpeedCurveID() const { return _startSpeedCurveID; }
    // Shorter than its column, since a function named exactly like its return type would clash
    // with that type inside the struct. ShipDef has that case with ThrottleStyle and has to write
    // the type as ::S::ThrottleStyle.
    SpewerSpawnDistribution SpewerSpawnDistr() const { return _spewerSpawnDistribution; }
    float DetonateRadius() const { return _detonateRadius; }
    bool DamageTargetInDetonateRadius() const { return _damageTargetInDetonateRadius; }
};
} // namespace S

// All columns carry the underscore, so outside code goes through WeaponDef. Fire rate is a whole
// number, whereas the delay between shots is a float of its own; neither is derived from the other
// here.
RECORD(S, WeaponColumns, (NoKey, _id, String), (NoKey, _prefabId, String), (NoKey, _controlType, SubSystemControlType),
       (NoKey, _handleType, WeaponShootHandleType), (NoKey, _damageMultiplier, float), (NoKey, _reloadTime, float),
       (NoKey, _damage, int32_t), (NoKey, _fireRate, int32_t), (NoKey, _delayBetweenShots, float),
       (NoKey, _ammoSize, int32_t), (NoKey, _pjlInBurst, int32_t), (NoKey, _minAimingRadius, float),
       (NoKey, _maxAimingRadius, float), (NoKey, _aimingDuration, float), (NoKey, _projectileDefId, String),
       (NoKey, _firingSectorAngle, float), (NoKey, _firingSectorRotation, float),
       (NoKey, _useAlternativeAimingSystem, bool), (NoKey, _useSecondaryFirePoints, bool))

namespace S {
// Wraps the row without adding data, like ProjectileDef. The strings are returned by reference and
// live as long as the row does.
struct WeaponDef : WeaponColumns {
    const String& Id() const { return _id; }
    const String& PrefabId() const { return _prefabId; }
    SubSystemControlType ControlType() const { return _controlType; }
    WeaponShootHandleType HandleType() const { return _handleType; }
    // A separate column that Damage() does not include: damage 30 with multiplier 2 still reads as
    // 30.
    float DamageMultiplier() const { return _damageMultiplier; }
    float ReloadTime() const { return _reloadTime; }
    int32_t Damage() const { return _damage; }
    int32_t FireRate() const { return _fireRate; }
    float DelayBetweenShots() const { return _delayBetweenShots; }
    int32_t AmmoSize() const { return _ammoSize; }
    int32_t PjlInBurst() const { return _pjlInBurst; }
    // Not compared with MaxAimingRadius, so code that interpolates between the two should not
    // assume their order.
    float MinAimingRadius() const { return _minAimingRadius; }
    float MaxAimingRadius() const { return _maxAimingRadius; }
    float AimingDuration() const { return _aimingDuration; }
    // Links the weapon to its projectile by id alone. ProjectileDef has a damage of its own, and
    // nothing here merges the two.
    const String& ProjectileDefId() const { return _projectileDefId; }
    float FiringSectorAngle() const { return _firingSectorAngle; }
    float FiringSectorRotation() const { return _firingSectorRotation; }
    bool UseAlternativeAimingSystem() const { return _useAlternativeAimingSystem; }
    bool UseSecondaryFirePoints() const { return _useSecondaryFirePoints; }
};
} // namespace S
