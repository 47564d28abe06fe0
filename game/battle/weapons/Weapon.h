// The firing half of a turret: reloads, keeps the pause between the shots of a burst, and launches projectiles from the
// vessel's fire points. Every client fires its own copy; only the shooter's deals damage.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "sharedlogic/tables/BattleTables.h"

class PlayerController;
class Projectile;
class PseudoDefinitions;
class ShipBase;
class ShipSubsystemBase;
class ShipTurret;
namespace engine {
class Animator;
}

ENUM_HERE(WeaponShootType, PROJECTILE, RAY) // a ray launches nothing, see `WeaponBeam`

class Weapon : public engine::Behaviour {
public:
    enum class SlotTypes { Main, Secondary, Undefined };

    // After every shot of any weapon: the shooter, the turret, the slot that was emptied.
    static inline Event<Ref<PlayerController>, Ref<ShipSubsystemBase>, int> ProjectileShot;
    Event<Ref<ShipSubsystemBase>> ReadyToFire; // with the turret, when the pause after a shot is over

    // Set in the template.
    int fireCount = 1;                             // projectiles a shot
    std::vector<Ref<engine::Transform>> firePoint; // of beams
    String fireSfx = "";                           // in the pool of particles
    float ForwardPositionAdd = 0.1f;
    bool PoolProjectile = true;
    bool ShakeOnFire = false;
    int ShakeCount = 1;
    float ShakeScale = 1;
    WeaponShootType WeaponProjectileType = WeaponShootType::PROJECTILE;

    // Only for reading.
    Ref<S::WeaponDef> Def;
    int16_t UId = -1; // the number of its row
    Ref<ShipBase> Ship;
    Ref<ShipTurret> Turret;

    void SetMainShip(Ref<ShipBase> ship, Ref<PlayerController> player);
    void SetItemId(const String& itemId); // it begins empty
    SlotTypes SlotType() const;
    Ref<S::ProjectileDef> _ProjectileDef() const; // that it fires now: an ability may change a gun's

    // ---- Firing
    void SetTarget(Ref<ShipBase> target) { _target = std::move(target); }
    void SetTargetPoint(Vec3 point) { _targetPoint = point; }
    void SetNormalizedAimingDuration(float value) { _normalizedAimingDuration = value; } // 1 is a lock
    void SetNextProjectileDef(Ref<S::ProjectileDef> def) { _scheduledProjectileDef = std::move(def); }
    bool CanFire() const { return HasAmmoForShot() && IsReadyToFire(); }
    void Fire(); // one shot, if it can
    int ShotCount() const { return _shotCount; }
    void MakeReady(); // on a copy, for a shot that its owner has fired
    void SetFire(bool fire) { _openFire = fire; }
    bool IsFiringNow() const { return _openFire; }
    bool IsReadyToFire() const { return _currentFireRate >= _fireRate; }
    bool HasAmmoForShot() const;
    bool HasAmmo() const; // to begin with: a burst needs the full load

    // ---- Reloading; shares run from 0 to 1, times are seconds
    void QuickReload(float reloadTime); // empty, and full after that time
    void ReloadWeaponFull();
    void SetReloadTime(float max, bool reset);
    void InstantReload();
    void ReduceReloadTime(float percents);
    void SetReloadTimeByNormalizedValue(std::span<const float> percents);
    float ReloadTimeMax() const;
    float SingleShotReloadTime() const;
    float GetReloadTime() const;
    float GetCurrentReloadTime() const; // still to go
    float GetCurrentReloadTimeNormalized() const { return _reloadTimeNormalized; }
    std::span<const float> GetCurrentAmmoReloadTimesNormalized(); // valid until the next call

    // ---- Figures
    float FireRange() const;
    float GetWeaponAttackDistanceMax() const; // without abilities
    float Firepower() const;
    float GetProjectileSpeed() const;
    float GetProjectileSwitchDuration() const;
    float GetFiringSectorAngle() const;
    float GetFiringSectorRotation() const { return Def->FiringSectorRotation(); }
    bool UsesAlternativeAimingSystem() const { return Def->UseAlternativeAimingSystem(); }
    float AimingDuration() const { return Def->AimingDuration(); }
    float MinAimingRadius() const { return Def->MinAimingRadius(); }
    float MaxAimingRadius() const { return Def->MaxAimingRadius(); }
    std::span<engine::Transform* const> GetFirePoints() const;

    static float CalculateFirepower(const PseudoDefinitions& defs, const S::WeaponDef& weaponDef);
    static float CalculateFireRange(const PseudoDefinitions& defs, const S::WeaponDef& weaponDef);
    static float CalculateSpeed(const PseudoDefinitions& defs, const S::WeaponDef& weaponDef);

protected:
    void OnCreated() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    bool LoadsSlotBySlot() const { return Def->HandleType() == S::WeaponShootHandleType::INDIVIDUAL; }
    float ReloadFactor() const;
    void Load(float seconds);
    void SetLoaded(float seconds);
    void LaunchWeapon();
    void LaunchProjectile();
    void Launch(const Ref<S::ProjectileDef>& def, Vec3 position, Quat rotation);
    void ShowRecoil();
    int SpendAmmo();

    Service<PseudoDefinitions> _defs;
    Ref<PlayerController> _player;
    Ref<engine::Animator> _animator; // or none
    Ref<S::ProjectileDef> _projectileDef, _scheduledProjectileDef;
    Ref<ShipBase> _target;
    Vec3 _targetPoint;
    float _normalizedAimingDuration = 0;
    float _damageMultiplier = 1;
    float _fireRate = 0.5f, _currentFireRate = 0; // the pause between shots, and how much of it has passed
    int _launchCnt = 1;                           // shots in a full load
    float _reloadTimeMax = 0, _singleShotReloadTime = 0;
    float _reloadTime = 0, _reloadTimeNormalized = 0; // what is loaded
    std::vector<float> _ammoReloadTimes, _ammoShares; // the same by slot
    size_t _fireCurentPoint = 0;
    int _shotCount = 0;
    bool _openFire = false;
};
