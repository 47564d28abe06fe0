/*
 * Turns a weapon mount towards its target each frame and passes use by hand on to the weapon
 * beside it. Installing an item hands its id to the weapon and picks the subsystem type, which
 * later decides whether a shot carries a target. A use by hand checks the firing sector first,
 * then loads the special projectile, sets the aiming duration and fires, in that order. The reload
 * queries are forwarded to the weapon and give zero or an empty span without one.
 */
#include "game/battle/subsystems/ShipTurret.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/SubsystemAmmoStorage.h"
#include "game/battle/targeting/PlayerTargetingController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/Utilities.h"
#include "game/core/switches/UiBotController.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

COMPONENT(ShipTurret, BASE(ShipSubsystemTurret), FIELD(WeaponRef, "weaponRef"),
          FIELD(TurretRotateType, "turretRotateType"), FIELD(IdleBehavior, "idleBehavior"),
          FIELD(TurretPlace, "turretPlace"), FIELD(TurretTranslateSpeedY, "turretTranslateSpeedY"),
          FIELD(AttackAngleMin, "attackAngleMin"), FIELD(_turretGun), FIELD(_vectorUp))

// ---- installing

void ShipTurret::OnInitialize() {
    ShipSubsystemTurret::OnInitialize();
    if (!WeaponRef) WeaponRef = Find<Weapon>();
    if (WeaponRef) WeaponRef->SetMainShip(Ship, PlayerController);
}

void ShipTurret::SetItemId(const String& itemId) {
    ShipSubsystemTurret::SetItemId(itemId);
    // Comes after the base call because activation depends on ItemId: an empty id leaves the
    // turret inactive, and the next line then stops before the weapon is touched.
    SetIsActive(true);
    if (!_isActive || !WeaponRef) return;
    if (Ref<WeaponDef> def = Service<PseudoDefinitions>()->GetWeaponDef(itemId)) {
        // Nothing sets this back to true, so readiness depends on a target only until a known
        // weapon has been installed.
        _needsTarget = false;
        // The id is tested before the control type, so a sonar with AUTO control still becomes
        // Sonar and not TURRET.
        SubsystemType = def->Id().Contains("Sonar")                        ? SubSystemType::Sonar
                        : def->ControlType() == SubSystemControlType::AUTO ? SubSystemType::TURRET
                                                                           : SubSystemType::LONGRANGEWEAPON;
    }
    SubsystemControlType = SubSystemControlType::HAND;
    WeaponRef->SetItemId(itemId);
}

void ShipTurret::SetIsActive(bool active) {
    // Asking for activation without an item has the same effect as deactivation, including the
    // cease-fire below.
    _isActive = active && !ItemId.IsNullOrEmpty();
    if (!_isActive && WeaponRef) WeaponRef->SetFire(false);
}

void ShipTurret::OnStarted() {
    ShipSubsystemTurret::OnStarted();
    // Outside a battle the yaw runs at 15 percent of its speed; the pitch of the barrel does not
    // use this factor.
    if (!Utilities::IsBattleScene) _turretSpeedMultiply = 0.15f;
}

// ---- turning

void ShipTurret::SetTarget(Ref<ShipBase> target) {
    _target = std::move(target);
    // OnFrame() skips the turning when there is no target, so the last result would otherwise stay
    // true.
    if (!_target) _weaponIsOnTarget = false;
}

void ShipTurret::OnFrame() {
    ShipSubsystemTurret::OnFrame();
    if (_isActive && Ship && IdleBehavior == TurretIdleBehavior::None && _target)
        _weaponIsOnTarget = TurnTo(_target->Place().Position());
}

// The types that snap to the point, and Static, count as on target at once. StaticAngle does not
// turn either, but reports whether the point lies within AttackAngleMin of its heading.
bool ShipTurret::TurnTo(Vec3 lookPoint) {
    switch (TurretRotateType) {
    case TurretRotationType::NoAxis: Place().LookAt(lookPoint); break;
    case TurretRotationType::OneAxis: TurretPlace->LookAt(lookPoint); break;
    case TurretRotationType::TwoAxis: return TurnOnTwoAxes(lookPoint);
    case TurretRotationType::Static: break;
    case TurretRotationType::StaticAngle:
        float bearing = engine::LookRotation(lookPoint - Place().Position(), _vectorUp).ToEuler().y;
        return std::abs(engine::DeltaAngle(Place().Euler().y, bearing)) < AttackAngleMin;
    }
    return true;
}

bool ShipTurret::TurnOnTwoAxes(Vec3 lookPoint) {
    float step = engine::Time::Delta * TurretTranslateSpeedY;
    Vec3 local = Place().ToLocal(lookPoint);
    // Measured in the mount's own frame, so this is the turn still to make: a point at x = 1, z =
    // 1 gives 45 degrees, one straight ahead gives 0.
    float yaw = std::atan2(local.x, local.z) * Degrees;
    Quat now = Place().Rotation();
    // The last argument is a share of the remaining angle, not a number of degrees. At speed 1 and
    // a frame of 0.02 seconds the mount covers 2 percent of what is left, so it slows down as it
    // closes in.
    Place().SetRotation(engine::Slerp(now, now * Quat::About(Vec3::Up(), yaw), step * _turretSpeedMultiply));
    if (_turretGun) {
        Vec3 fromGun = _turretGun->ToLocal(lookPoint);
        float pitch = std::atan2(fromGun.y, fromGun.x) * Degrees;
        Quat gun = _turretGun->Rotation();
        // Here the step is a limit on the angle turned in one frame, so the barrel moves at an
        // even rate, unlike the yaw.
        _turretGun->SetRotation(engine::RotateTowards(gun, gun * Quat::About(Vec3::Right(), -pitch), step * 5));
    }
    // Uses the yaw from before this frame's turn, and the target must also be within the weapon's
    // maximum range. Pitch plays no part.
    return std::abs(yaw) < AttackAngleMin && local.Length() <= WeaponRef->GetWeaponAttackDistanceMax();
}

// ---- firing

bool ShipTurret::IsInAttackSector(float& signedAimingAngle) const {
    // Set first so that the early exits below leave the caller with a defined angle.
    signedAimingAngle = 0;
    if (!PlayerController->IsGlobalPlayer() && !PlayerController->IsMine()) return true; // its own client has decided
    bool aimedByHand = !PlayerController->IsBot() && !PlayerController->DisconnectedPlayer() &&
                       !UiBotController::EnableAiControlForPlayer;
    // For bots, disconnected players and players under AI control, the target's position takes
    // precedence over TargetPoint. Without a target, a TargetPoint at the exact origin counts as
    // not set, and the sector check fails.
    Vec3 aim = TargetPoint;
    if (aimedByHand)
        aim = PlayerController->PlayerTargetingController()->GetTargetPoint();
    else if (_target)
        aim = _target->playerController->Place().Position();
    else if (aim == Vec3())
        return false;
    Vec3 direction = aim - Place().Position();
    signedAimingAngle = Ship->GetSignedAimingAngle(direction);
    return Ship->IsValidFiringDirection(WeaponRef, direction);
}

bool ShipTurret::IsInAttackSector() const {
    float angle;
    return IsInAttackSector(angle);
}

bool ShipTurret::IsReadyToUseByOtherSystems() {
    return WeaponRef && WeaponRef->HasAmmo() && !WeaponRef->IsFiringNow() && IsInAttackSector() &&
           (!_needsTarget || _target);
}

void ShipTurret::UseSubsystemByHand() {
    if (!_isActive || !Ship->Owner().IsActiveInHierarchy() || !WeaponRef || !IsInAttackSector()) return;
    // Loading spends a charge, so it waits until the weapon can fire; otherwise a press during the
    // reload would use one up for nothing.
    if (WeaponRef->CanFire()) LoadSpecialTorpedo();
    WeaponRef->SetNormalizedAimingDuration(NormalizedAimingDuration);
    OpenFire();
}

void ShipTurret::LoadSpecialTorpedo() {
    Ref<SubsystemAmmoStorage> store = AmmoStorageBehaviour();
    if (!store || !store->ProjectileDef) return;
    // The count is read before SpendCharge(), so the last charge still gets its projectile loaded.
    if (store->AmmoCount > 0) WeaponRef->SetNextProjectileDef(store->ProjectileDef);
    SpendCharge();
    UpdateAttachedModule();
}

bool ShipTurret::TakesModules() const { return WeaponRef && !WeaponRef->Def->UseSecondaryFirePoints(); }

void ShipTurret::OpenFire() {
    // Decided before Fire() is called, so the voice answers the start of a salvo and stays quiet
    // for calls made while the weapon is already firing.
    if (!WeaponRef->IsFiringNow() && WeaponRef->HasAmmo() && PlayerController->IsGlobalPlayer())
        Ship->OnSubsystemUsed(SusbsystemVoiceUsing);
    // A sonar gets only the point, and an explicit null clears any target set on the weapon
    // earlier.
    WeaponRef->SetTarget(SubsystemType == SubSystemType::Sonar ? nullptr : _target);
    WeaponRef->SetTargetPoint(TargetPoint);
    WeaponRef->Fire();
}

// ---- reloading

bool ShipTurret::HasWeapon() const {
    if (!WeaponRef) Log::Error("weapon ref is null!!! {}", Owner().Name());
    return !!WeaponRef;
}

void ShipTurret::ReloadAmmoSubsytem() {
    ShipSubsystemTurret::ReloadAmmoSubsytem();
    if (WeaponRef) WeaponRef->ReloadWeaponFull();
}

std::span<const float> ShipTurret::GetAmmoReloadTimesNormalized() {
    return HasWeapon() ? WeaponRef->GetCurrentAmmoReloadTimesNormalized() : std::span<const float>();
}

float ShipTurret::GetTotalReloadTimeNormalized() {
    return HasWeapon() ? WeaponRef->GetCurrentReloadTimeNormalized() : 0;
}
float ShipTurret::GetReloadTime() { return HasWeapon() ? WeaponRef->GetReloadTime() : 0; }
float ShipTurret::GetCurrentReloadTime() { return HasWeapon() ? WeaponRef->GetCurrentReloadTime() : 0; }
float ShipTurret::GetProjectileSwitchDuration() { return HasWeapon() ? WeaponRef->GetProjectileSwitchDuration() : 0; }
// The cast drops the fraction, so 12.9 shows as 12.
int ShipTurret::GetFirepower() const { return WeaponRef ? static_cast<int>(WeaponRef->Firepower()) : 0; }
