/*
 * Fills the aiming timer while the player looks at the target's frame and drops it to 0 at once
 * when the look strays or the vessel is dead. The state of the timer goes to the HUD as
 * TargetLocked and LockingTarget, and FireTurretOnLock reads the former back, so it has to run
 * after the flags are set. The looping sound lives in an optional that is filled only during
 * locking.
 */
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"

#include "engine/core/Frame.h"
#include "engine/maths/Maths.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/targeting/UIGuidedWeaponAimingHud.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpoint.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/weapons/Weapon.h"
#include "game/core/EventManager.h"

// The switch is static and outlives the aiming systems, so this hands the engine a function that
// puts it back to its initial value.
static const engine::AppPart autoFirePart("turret's auto-fire", nullptr,
                                          [] { GuidedWeaponAimingSystem::AuxAutoFireEnabled = true; });

void GuidedWeaponAimingSystem::OnEnable() {
    if (_shipHud) _shipHud->GetGuidedWeaponTargetingHud()->Owner().SetActive(true);
}

void GuidedWeaponAimingSystem::OnDisable() {
    if (_shipHud) _shipHud->GetGuidedWeaponTargetingHud()->Owner().SetActive(false);
}

void GuidedWeaponAimingSystem::Update() {
    if (!_shipHud || !_ship || !_ship->MainWeapon) return;
    if (_ship->MainWeapon->Turret->SubsystemType == SubSystemType::LONGRANGEWEAPON) {
        bool onTarget = !_ship->IsDead() && _shipHud->GetGuidedWeaponTargetingHud()->IsLookingAtTargetRect();
        _shipHud->GetGuidedWeaponAimingHud()->SetActive(onTarget);
        onTarget ? LockOn() : Restart();
        // The exact comparison works because LockOn clamps the timer to 1.
        _shipHud->TargetLocked = _aimingTimer == 1;
        _shipHud->LockingTarget = _aimingTimer > 0 && _aimingTimer < 1;
    }
    FireTurretOnLock();
}

void GuidedWeaponAimingSystem::LockOn() {
    // The loop starts only below a full timer. Once the lock completes, StopSound empties _loop
    // and later frames leave at the check below, so the sound and the event come once per lock.
    if (!_loop && _aimingTimer < 1) _loop = engine::Sound::Play("targeting_loop");
    if (_ship->MainWeapon->UsesAlternativeAimingSystem())
        _shipHud->GetGuidedWeaponAimingHud()->SetAnimation(true, FillRate());
    _aimingTimer = engine::Clamp01(_aimingTimer + GainOfFrame());
    if (_loop) _loop->GlidePitch(1 + _aimingTimer / 2, 0); // the ticks hurry towards the lock
    if (_aimingTimer < 1 || !_loop) return;
    StopSound();
    engine::Sound::Play("target_locked");
    EventManager::TriggerEvent("TargetLocked");
}

void GuidedWeaponAimingSystem::FireTurretOnLock() {
    constexpr int16_t TurretHardpoint = 1;
    PlayerController& player = *_ship->playerController;
    if (!AuxAutoFireEnabled || !_shipHud->TargetLocked || !player.AuxWeaponEnabled()) return;
    Ref<ShipHardpoint> mount = player.HardpointSystem()->GetHardpointById(TurretHardpoint);
    // The cast gives null when the mount holds something other than a turret, and the check below
    // then gives up.
    auto* turret = mount ? dynamic_cast<ShipTurret*>(mount->GetCurrentSubsystem().TryGet()) : nullptr;
    const Ref<PlayerController>& target = _shipHud->GetGuidedWeaponTargetingHud()->CurrentTarget();
    if (!turret || !turret->IsReadyToUse() || !target || !target->Ship()) return;
    if (!_ship->TargetInFireRange(target->Ship(), turret->WeaponRef->FireRange())) return;
    // Aiming begins and ends within the same call, so the turret needs no held button.
    player.BeginAiming(TurretHardpoint);
    player.StopAiming(true);
}

void GuidedWeaponAimingSystem::Restart() {
    _aimingTimer = 0;
    if (_shipHud) _shipHud->GetGuidedWeaponAimingHud()->SetAnimation(false, 1);
    StopSound();
}

void GuidedWeaponAimingSystem::StopSound() {
    if (_loop) _loop->Stop();
    _loop.reset();
}

Vec3 GuidedWeaponAimingSystem::GetClosestPointToRay(Vec3 sourceOrigin, Vec3 sourceDirection, Vec3 targetOrigin,
                                                    Vec3 targetDirection) {
    Vec3 normal = Cross(sourceDirection, targetDirection);
    // The squared cross product is the squared lengths times the squared sine of the angle between
    // the lines. Scaling the limit by the lengths makes the test depend on the angle alone, and
    // keeps the division below away from zero.
    if (normal.LengthSquared() <= 1e-10f * sourceDirection.LengthSquared() * targetDirection.LengthSquared())
        return targetOrigin;
    // For a source at the origin along x and a target line from (5, -3, 2) along y, this gives 3
    // and the point (5, 0, 2). It can be negative, as these are lines without an end.
    float along = Dot(Cross(targetOrigin - sourceOrigin, sourceDirection), normal) / normal.LengthSquared();
    return targetOrigin + targetDirection * along;
}

DATA(GuidedWeaponAimingSystem, BASE(WeaponAimingSystem))
