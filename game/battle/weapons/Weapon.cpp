/*
 * Keeps a weapon's load as seconds of reloading and turns it into shots. SetMainShip must come
 * before SetItemId, which reads the tables, sizes the slots and starts the first reload; until
 * that has succeeded, OnFrame and Fire do nothing. OnFrame adds the frame's time to the load and
 * to the pause between shots, and Fire spends one shot's worth once both suffice. The load is held
 * as a total and by slot: INDIVIDUAL weapons derive the total from the slots, others go by the
 * total alone.
 */
#include "game/battle/weapons/Weapon.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/motion/Animator.h"
#include "game/battle/effects/Effects.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/sonar/PlayerVisibilityController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Projectile.h"
#include "game/core/Utilities.h"
#include "game/services/log/TypedLogger.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

COMPONENT(Weapon, FIELD(Turret, "turret"), FIELD(fireCount), FIELD(firePoint), FIELD(fireSfx),
          FIELD(ForwardPositionAdd, "forwardPositionAdd"), FIELD(PoolProjectile, "poolProjectile"),
          FIELD(ShakeOnFire, "shakeOnFire"), FIELD(ShakeCount, "shakeCount"), FIELD(ShakeScale, "shakeScale"),
          FIELD(WeaponProjectileType, "weaponProjectileType"))

// ---- installing

void Weapon::OnCreated() {
    if (!Turret) Turret = Find<ShipTurret>();
    _animator = Find<engine::Animator>();
}

void Weapon::OnDisabled() {
    StopRoutines();
    if (Owner().IsLeaving()) return;
    // Each detaching moves the next child to index 0, so the loop takes the first one until none
    // is left.
    for (const Ref<engine::Transform>& point : firePoint)
        while (point && point->ChildCount() > 0) point->Child(0).SetParent(nullptr);
}

void Weapon::SetMainShip(Ref<ShipBase> ship, Ref<PlayerController> player) {
    Ship = std::move(ship);
    _player = std::move(player);
}

// Needs ship, player and turret, because the buff and the ship's stats enter the figures. An
// unknown id is logged and ends the call before the turret or the load is touched.
void Weapon::SetItemId(const String& itemId) {
    const TypedLogger<Weapon> logger;
    Def = _defs->GetWeaponDef(itemId);
    UId = _defs->GetWeaponIndex(itemId);
    if (!Def) return logger.LogError(Format("Failed to find weaponDef with id:{} for {}", itemId, Owner().Name()));
    _projectileDef = _defs->GetProjectileDef(Def->ProjectileDefId());
    if (!_projectileDef)
        return logger.LogError(
            Format("Failed to find projectileDef with id:{} for {}", Def->ProjectileDefId(), itemId));

    Turret->SubsystemControlType = SubSystemControlType::HAND;
    if (Def->AmmoSize() > 0) Turret->SetAmmoCount(Def->AmmoSize());
    // The buff adds its excess over 1 instead of multiplying: 1.5 with a buff of 1.2 gives 1.7. It
    // is read only here, so a later change waits for the next call.
    _damageMultiplier = Def->DamageMultiplier() + (_player->ModuleBuff()->DamageMultiplier - 1);
    _currentFireRate = _fireRate = Def->DelayBetweenShots();
    // At least 1, since reload time and damage are divided by it; QuickReload below already needs
    // it.
    _launchCnt = std::max(Def->PjlInBurst(), 1);
    _ammoReloadTimes.assign(static_cast<size_t>(_launchCnt), 0);
    QuickReload(_projectileDef->SwitchDuration());
}

Weapon::SlotTypes Weapon::SlotType() const {
    switch (Turret->SubsystemType) {
    case SubSystemType::LONGRANGEWEAPON: return SlotTypes::Main;
    case SubSystemType::TURRET: return SlotTypes::Secondary;
    default: return SlotTypes::Undefined;
    }
}

// The buff's override replaces only the projectile of a Secondary weapon. The lookup may find
// nothing, so callers check for null.
Ref<ProjectileDef> Weapon::_ProjectileDef() const {
    if (!_player || SlotType() != SlotTypes::Secondary) return _projectileDef;
    const String& other = _player->ModuleBuff()->SecondaryProjectileIdOverride;
    return other.IsNullOrEmpty() ? _projectileDef : _defs->GetProjectileDef(other);
}

// ---- reloading

void Weapon::OnFrame() {
    if (Utilities::IsMainMenu || !_projectileDef) return;
    Load(engine::Time::Delta);
    // The pause counts up only until it is over, so ReadyToFire is raised once, in the frame that
    // completes it. Loading goes on regardless.
    if (IsReadyToFire()) return;
    _currentFireRate += engine::Time::Delta;
    if (IsReadyToFire()) ReadyToFire(Turret);
}

// INDIVIDUAL slots fill side by side, each up to one shot's time; other weapons fill one total.
// With 3 shots and 6 seconds in all, three empty slots are full after 2 seconds, while a single
// total needs 6.
void Weapon::Load(float seconds) {
    if (!LoadsSlotBySlot()) return SetLoaded(_reloadTime + seconds);
    float sum = 0;
    for (float& slot : _ammoReloadTimes) sum += slot = std::min(slot + seconds, SingleShotReloadTime());
    SetLoaded(sum);
}

void Weapon::SetLoaded(float seconds) {
    float most = ReloadTimeMax();
    _reloadTime = std::max(0.f, std::min(seconds, most));
    // Comparing first avoids dividing by a maximum of 0, which counts as full.
    _reloadTimeNormalized = _reloadTime < most ? _reloadTime / most : 1;
}

float Weapon::ReloadTimeMax() const {
    return _reloadTimeMax * (1 + _player->ModuleBuff()->UltimateReloadSpeedMultiplier);
}

float Weapon::SingleShotReloadTime() const {
    return _singleShotReloadTime * (1 + _player->ModuleBuff()->UltimateReloadSpeedMultiplier);
}

// The ship's stat divides, so a speed of 2 halves the time. It is picked by the weapon's own
// projectile, not by an override.
float Weapon::ReloadFactor() const {
    const RuzivevedOtats& stats = Ship->Stats();
    float speed = _projectileDef->IsTorpedo() ? stats.TorpedoReloadSpeed : stats.SecondaryWeaponReloadSpeed;
    return _player->ModuleBuff()->ReloadSpeedMultiplier / speed;
}

void Weapon::QuickReload(float reloadTime) {
    if (!std::isnan(reloadTime)) SetReloadTime(ReloadFactor() * reloadTime, true);
    _openFire = false;
}

void Weapon::ReloadWeaponFull() {
    if (_projectileDef) SetReloadTime(ReloadFactor() * Def->ReloadTime(), false);
}

// Sets the length of a reload and, at once, the load itself: empty with reset, otherwise full. Of
// 6 seconds and 3 shots, each shot takes 2.
void Weapon::SetReloadTime(float max, bool reset) {
    _reloadTimeMax = max;
    _singleShotReloadTime = max / static_cast<float>(_launchCnt);
    const float share[] = {reset ? 0.f : 1.f};
    SetReloadTimeByNormalizedValue(share);
}

void Weapon::InstantReload() {
    SetReloadTime(_reloadTimeMax, false);
    _openFire = false;
}

void Weapon::ReduceReloadTime(float percents) {
    _reloadTime += _reloadTime * percents;
    for (float& slot : _ammoReloadTimes) slot += slot * percents;
}

// Takes shares as GetCurrentAmmoReloadTimesNormalized gives them, and needs at least one. Slots
// beyond the last share repeat it: {1, 0.5} loads three slots to 1, 0.5 and 0.5.
void Weapon::SetReloadTimeByNormalizedValue(std::span<const float> percents) {
    SetLoaded(ReloadTimeMax() * percents.front());
    for (size_t slot = 0; slot < _ammoReloadTimes.size(); slot++)
        _ammoReloadTimes[slot] = SingleShotReloadTime() * percents[std::min(slot, percents.size() - 1)];
}

// What is left of a full load after all shots but one may fall short of the last by a rounding error.
static bool CoversAShot(float loaded, float shot) { return loaded >= shot - 1e-4f; }

bool Weapon::HasAmmoForShot() const {
    if (!_projectileDef) return false;
    // Slots are judged by the fullest, not by their sum: two half-loaded slots add up to a shot,
    // yet neither can fire.
    float loaded = LoadsSlotBySlot() ? std::ranges::max(_ammoReloadTimes) : _reloadTime;
    return CoversAShot(loaded, SingleShotReloadTime());
}

bool Weapon::HasAmmo() const {
    if (!HasAmmoForShot()) return false;
    return Def->HandleType() != WeaponShootHandleType::BURST || CoversAShot(_reloadTime, ReloadTimeMax());
}

float Weapon::GetReloadTime() const {
    return Def->HandleType() == WeaponShootHandleType::BURST ? ReloadTimeMax() : SingleShotReloadTime();
}

float Weapon::GetCurrentReloadTime() const { return _reloadTimeNormalized < 1 ? ReloadTimeMax() - _reloadTime : 0; }

std::span<const float> Weapon::GetCurrentAmmoReloadTimesNormalized() {
    _ammoShares.clear();
    if (!LoadsSlotBySlot())
        _ammoShares.push_back(_reloadTimeNormalized);
    else
        for (float slot : _ammoReloadTimes) _ammoShares.push_back(engine::InverseLerp(0, SingleShotReloadTime(), slot));
    return _ammoShares;
}

// The number of the slot that was emptied.
int Weapon::SpendAmmo() {
    SetLoaded(_reloadTime - SingleShotReloadTime());
    if (!LoadsSlotBySlot()) return 0;
    // Searches from the last slot down, so of three full slots number 2 is emptied first.
    for (size_t slot = _ammoReloadTimes.size(); slot-- > 0;)
        if (CoversAShot(_ammoReloadTimes[slot], SingleShotReloadTime())) {
            _ammoReloadTimes[slot] = 0;
            return static_cast<int>(slot);
        }
    return 0;
}

// ---- firing

void Weapon::Fire() {
    if (!CanFire()) return;
    _openFire = true;
    _shotCount++;
    LaunchWeapon();
    _currentFireRate = 0;
    int slot = SpendAmmo();
    _openFire = false;
    _player->OnTurretUsed();
    // Comes last, so that listeners find the load, the pause and the firing flag already settled.
    ProjectileShot(_player, Turret, slot);
}

void Weapon::MakeReady() {
    _currentFireRate = _fireRate;
    if (!_projectileDef || HasAmmoForShot()) return;
    // Slot and total are both filled, because CanFire looks at one or the other depending on the
    // handle type. Taking the larger value keeps a partly loaded total from shrinking.
    _ammoReloadTimes.front() = SingleShotReloadTime();
    SetLoaded(std::max(_reloadTime, SingleShotReloadTime()));
}

void Weapon::LaunchWeapon() {
    constexpr float GivenAwayFor = 12; // seconds
    if (WeaponProjectileType == WeaponShootType::PROJECTILE) LaunchProjectile();
    if (_player->IsAllyForLocalPlayer() == false) Ship->SetStatusBarVisible(true, GivenAwayFor);
    _player->VisibilityController()->NotifyFiredWeapon();
}

void Weapon::LaunchProjectile() {
    // A projectile given to SetNextProjectileDef is taken out here, so it serves one shot. It is
    // used up even when no fire point is found.
    Ref<ProjectileDef> def = std::exchange(_scheduledProjectileDef, nullptr);
    if (!def) def = _ProjectileDef();
    std::span<engine::Transform* const> points = GetFirePoints();
    if (!def || points.empty()) return;
    // Shots take the points in turn: with 3 points, the fifth shot uses index 4 % 3 = 1.
    const engine::Transform& point = *points[_fireCurentPoint++ % points.size()];
    Vec3 position = point.Position() + Place().Forward() * ForwardPositionAdd;
    for (int i = 0; i < fireCount; i++) Launch(def, position, point.Rotation());
    ShowRecoil();
    Turret->OnFire();
}

void Weapon::Launch(const Ref<ProjectileDef>& def, Vec3 position, Quat rotation) {
    Ref<Projectile> projectile = Projectile::Spawn(def->PrefabId(), PoolProjectile, position, rotation);
    if (!projectile) return;
    if (Turret->SubsystemType == SubSystemType::Sonar)
        projectile->ShipCollisionBehaviour = Projectile::CollisionBehaviour::Sonar;
    const ConsumableModuleBuff& buff = *_player->ModuleBuff();
    float share = _damageMultiplier / static_cast<float>(_launchCnt); // a full load carries the weapon's damage once
    // With a multiplier of 1.5 and 3 shots, share is 0.5; an ultimate of 0.2 raises it to 0.6.
    projectile->Setup(this, def, _target, _targetPoint, _player, share + share * buff.UltimateDamageMultiplier,
                      buff.UltimateRangeMultiplier);
    // Only a Main weapon with a finished lock keeps its guidance; bots and disconnected players
    // count as locked without aiming.
    bool locked = _normalizedAimingDuration >= 1 || _player->IsBot() || _player->DisconnectedPlayer();
    if (!locked || SlotType() != SlotTypes::Main) projectile->ForceDisableGuidance();
    Effects::Spawn(fireSfx, position, rotation);
}

void Weapon::ShowRecoil() {
    if (ShakeOnFire && _player->IsGlobalPlayer())
        Utilities::ShakeCamera(ShakeCount, Vec3(0, 0, 0.1f) * ShakeScale, Vec3(0.1f) * ShakeScale, 0.1f, 20, 0, 1);
    if (_animator && _animator->StateName() != "Fire") _animator->SetTrigger("Fire");
}

std::span<engine::Transform* const> Weapon::GetFirePoints() const {
    return Def->UseSecondaryFirePoints() ? Ship->GetSecondaryFirePoints() : Ship->GetPrimaryFirePoints();
}

// ---- figures

float Weapon::FireRange() const {
    return _projectileDef ? _projectileDef->FireRange() * _player->ModuleBuff()->UltimateRangeMultiplier : 0;
}

float Weapon::GetWeaponAttackDistanceMax() const {
    Ref<ProjectileDef> def = _ProjectileDef();
    return def ? def->FireRange() : 0;
}

float Weapon::GetProjectileSpeed() const {
    Ref<ProjectileDef> def = _ProjectileDef();
    return def ? def->Speed() : 0;
}

float Weapon::GetProjectileSwitchDuration() const {
    Ref<ProjectileDef> def = _ProjectileDef();
    return def ? def->SwitchDuration() : 0;
}

float Weapon::GetFiringSectorAngle() const {
    const ConsumableModuleBuff& buff = *_player->ModuleBuff();
    // Only a positive override counts; 0, as for an Undefined slot, falls back to the definition.
    float wider = SlotType() == SlotTypes::Main        ? buff.FireSectorAngleOverride_Main()
                  : SlotType() == SlotTypes::Secondary ? buff.FireSectorAngleOverride_Secondary
                                                       : 0;
    return wider > 0 ? wider : Def->FiringSectorAngle();
}

float Weapon::Firepower() const { return CalculateFirepower(*_defs, *Def); }

// Works from the tables alone, so a weapon can be rated without being installed. A missing
// projectile adds nothing.
float Weapon::CalculateFirepower(const PseudoDefinitions& defs, const WeaponDef& weaponDef) {
    Ref<ProjectileDef> projectile = defs.GetProjectileDef(weaponDef.ProjectileDefId());
    return static_cast<float>(weaponDef.Damage() + (projectile ? projectile->Damage() : 0));
}

float Weapon::CalculateFireRange(const PseudoDefinitions& defs, const WeaponDef& weaponDef) {
    Ref<ProjectileDef> projectile = defs.GetProjectileDef(weaponDef.ProjectileDefId());
    return projectile ? projectile->FireRange() : 0;
}

float Weapon::CalculateSpeed(const PseudoDefinitions& defs, const WeaponDef& weaponDef) {
    Ref<ProjectileDef> projectile = defs.GetProjectileDef(weaponDef.ProjectileDefId());
    return projectile ? projectile->Speed() : 0;
}
