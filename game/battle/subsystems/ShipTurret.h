// The subsystem of a gun or of torpedo tubes. Turns to its target, knows whether the aim lies in its sector, and hands
// each use to the `Weapon` beside it, with the special torpedo of an attached module if there is one.
#pragma once

#include "game/battle/subsystems/ShipSubsystemTurret.h"

class Weapon;

ENUM_HERE(TurretRotationType, NoAxis, OneAxis, TwoAxis, Static, StaticAngle)
ENUM_HERE(TurretIdleBehavior, RandomRotation, None, ReturnToStandPoint) // only `None` turns at all

class ShipTurret : public ShipSubsystemTurret {
public:
    Ref<Weapon> WeaponRef;
    TurretRotationType TurretRotateType = TurretRotationType::TwoAxis;
    TurretIdleBehavior IdleBehavior = TurretIdleBehavior::RandomRotation;
    Ref<engine::Transform> TurretPlace; // the part that turns about one axis
    float TurretTranslateSpeedY = 1;
    float AttackAngleMin = 5; // degrees of yaw that still count as on target

    const Ref<ShipBase>& Target() const { return _target; }
    void SetTarget(Ref<ShipBase> target);
    bool IsActive() const { return _isActive; }
    void SetIsActive(bool active); // never without an item
    bool IsOnTarget() const { return _weaponIsOnTarget; }
    bool IsInAttackSector(float& signedAimingAngle) const;
    bool TakesModules() const; // whose torpedoes it then fires
    void OpenFire();
    void OnFire() {} // at every launch
    virtual int GetFirepower() const;

    void SetItemId(const String& itemId) override;
    void UseSubsystemByHand() override;
    void ReloadAmmoSubsytem() override;
    bool IsReadyToUseByOtherSystems() override;
    std::span<const float> GetAmmoReloadTimesNormalized() override;
    float GetTotalReloadTimeNormalized() override;
    float GetReloadTime() override;
    float GetCurrentReloadTime() override;
    float GetProjectileSwitchDuration() override;

protected:
    void OnInitialize() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    bool HasWeapon() const; // logs when not
    bool IsInAttackSector() const;
    bool TurnTo(Vec3 lookPoint); // true when it points there
    bool TurnOnTwoAxes(Vec3 lookPoint);
    void LoadSpecialTorpedo();

    Ref<engine::Transform> _turretGun; // the barrel that pitches, or none
    Vec3 _vectorUp = Vec3::Up();
    Ref<ShipBase> _target;
    float _turretSpeedMultiply = 1;
    bool _needsTarget = true, _isActive = true, _weaponIsOnTarget = false;
};
