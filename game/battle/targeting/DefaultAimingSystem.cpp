/*
 * Runs a timer between 0 and 1 and shows it as the aiming circle. Each update adds the gain of the
 * frame and takes off a drain made of the vessel's turning, the aim error and the camera's
 * movement. Setup has to come before the first Update, which uses the ship, its main weapon and
 * the helpers unchecked; the HUD may be null.
 */
#include "game/battle/targeting/DefaultAimingSystem.h"

#include "engine/maths/Maths.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/targeting/AimingHelper.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/targeting/PlayerTargetingController.h"
#include "game/battle/targeting/Targetable.h"
#include "game/battle/targeting/UIDefaultAimingHud.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"

void DefaultAimingSystem::Setup(const Ref<ShipBase>& ship, const Ref<UIPlayerShipHud>& shipHud,
                                const Ref<PlayerTargetingController>& targetingController,
                                const Ref<PlayerMovement>& movement, const Ref<PlayerTargetableSearcher>& searcher,
                                const Ref<AimingHelper>& aimingHelper) {
    _ship = ship;
    _shipHud = shipHud;
    _targetingController = targetingController;
    _movement = movement;
    _targetableSearcher = searcher;
    _aimingHelper = aimingHelper;
}

void DefaultAimingSystem::OnEnable() {
    if (_shipHud) _shipHud->GetDefaultTargetingHud()->Owner().SetActive(true);
}

void DefaultAimingSystem::OnDisable() {
    if (_shipHud) _shipHud->GetDefaultTargetingHud()->Owner().SetActive(false);
}

void DefaultAimingSystem::Update() {
    const Weapon& weapon = *_ship->MainWeapon;
    // Set ahead of the HUD check, so the helper learns the projectile speed even without a HUD.
    _aimingHelper->SetProjectileSpeed(weapon.GetProjectileSpeed());
    if (!_shipHud) return;

    const CameraTargetingControl& camera = *CameraTargetingControl::Instance;
    float drain = _movement->AngularSpeed() * SpeedToTimerPenalty + GetNormalizedAimingAngle() * AimErrorPenalty +
                  camera.CameraAimingDeltaAngle() * AimToTimerPenalty;
    // The parts are summed before the absolute value is taken, so a negative sum drains as well.
    // From 0.5, a gain of 0.02 and a drain of -0.12 leave 0.4.
    _aimingTimer = engine::Clamp01(_aimingTimer + GainOfFrame() - std::abs(drain));

    UIDefaultAimingHud& circle = *_shipHud->GetDefaultAimingHud();
    circle.SetAimingCircleMinMaxRadius(weapon.MinAimingRadius(), weapon.MaxAimingRadius());
    circle.SetActive(true);
    circle.SetAimingDuration(_aimingTimer);

    if (camera.IsTrackingTarget()) {
        _aimingHelper->Update();
        if (_targetableSearcher->HasTarget())
            _aimingHelper->SetTarget(_targetableSearcher->CurrentTarget->Target->Player());
    }
    _aimingHelper->SetActive(false);
}

// Errors below IgnoreErrorAngle give a negative difference, which is clamped to 0. With the
// defaults an error of 8 gives (8 - 3) / 10 = 0.5.
float DefaultAimingSystem::GetNormalizedAimingAngle() const {
    return engine::Clamp01((_targetingController->AngleError() - IgnoreErrorAngle) / MaxErrorAngle);
}

DATA(DefaultAimingSystem, BASE(WeaponAimingSystem), FIELD(SpeedToTimerPenalty), FIELD(AimToTimerPenalty),
     FIELD(AimErrorPenalty), FIELD(IgnoreErrorAngle), FIELD(MaxErrorAngle))
