/*
 * Shows the subsystem of one hardpoint as a button and turns presses into its use. Setup binds it
 * and chooses _WeaponLink, the turret whose reload and sector govern the button: the subsystem
 * itself if it is a turret, the one at hardpoint 0 for a torpedo module, none for other modules.
 * Each frame refreshes ammunition, duration and reload from there, and a press either fires
 * through the link or uses the module directly. A module that runs out of ammunition unbinds the
 * button, which then stays empty until Setup is called again.
 */
#include "game/battle/hud/controls/UIButtonAbility.h"

#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/hud/controls/UIShipAbilities.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/hud/ship/UIReloading.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/ShipSubsystemConsumableModule.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpoint.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/weapons/Weapon.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(UIButtonAbility, FIELD(_emptyImage), FIELD(_abilityIconImage), FIELD(_countText), FIELD(_titleText),
          FIELD(_abilityBorderImage), FIELD(_reloadAbilityImage), FIELD(_readyImage), FIELD(_durationImage),
          FIELD(_countRoot), FIELD(_animator), FIELD(_weaponReloading), FIELD(_weaponReloadingColor),
          FIELD(_weaponReadyColor), FIELD(_durationColor))

// ---- binding

void UIButtonAbility::Setup(const Ref<PlayerController>& player, const Ref<ShipHardpoint>& hardpoint,
                            const Ref<UIShipAbilities>& panel) {
    // Cleared first, so that an empty hardpoint does not keep the turret of an earlier binding.
    _WeaponLink = {};
    _hardpoint = hardpoint;
    _player = player;
    Ref<ShipSubsystemBase> subsystem = Subsystem();
    if (!subsystem) return;

    auto* turret = dynamic_cast<ShipTurret*>(&*subsystem);
    auto* module = dynamic_cast<ShipSubsystemConsumableModule*>(&*subsystem);
    // These are set before a torpedo module borrows a turret below, so its button does not count
    // as a turret. Its weapon hardpoint stays 0, which is just where the borrowed turret sits.
    _isTurret = turret;
    _isMainWeapon = turret && turret->SubsystemType == SubSystemType::LONGRANGEWEAPON;
    _weaponHardpointId = turret ? hardpoint->GetSubsystemId() : 0;
    if (module && module->IsTorpedo())
        turret =
            dynamic_cast<ShipTurret*>(player->HardpointSystem()->GetHardpointById(0)->GetCurrentSubsystem().TryGet());
    _WeaponLink = turret;

    SetupVisual(*subsystem, false);
    if (turret && _weaponReloading)
        _weaponReloading->CreateBullets(turret->WeaponRef->Def->PjlInBurst(), turret->WeaponRef->Def->HandleType());
    if (_titleText) _titleText->SetText(_localizationData->Get(hardpoint->ItemId() + "_name"));
    _uiShipAbilities = panel;
    _uIPlayerShipHud = player->GetHud();
}

void UIButtonAbility::SetupVisual(const ShipSubsystemBase& subsystem, bool forceHideCount) {
    _abilityIconImage->SetSprite(subsystem.SusbsystemIcon);
    _abilityIconImage->SetEnabled(true);
    _emptyImage->SetEnabled(false);
    if (_countRoot) _countRoot->SetActive(!forceHideCount && subsystem.UseAmmoCount());
    if (_abilityBorderImage) _abilityBorderImage->Owner().SetActive(true);
}

// The look of a button with nothing bound to it. The parts checked here are optional in the
// template.
void UIButtonAbility::SetupDefoultView() {
    _abilityIconImage->SetEnabled(false);
    _emptyImage->SetEnabled(true);
    if (_countRoot) _countRoot->SetActive(false);
    if (_reloadAbilityImage) _reloadAbilityImage->SetFill(0);
    for (const auto& part : {_abilityBorderImage, _readyImage, _durationImage})
        if (part) part->Owner().SetActive(false);
}

void UIButtonAbility::ResetButton() {
    _hardpoint = {};
    _player = {};
    _uiShipAbilities = {};
    _WeaponLink = {};
    SetupDefoultView();
}

// With nothing bound, the present look is left alone.
void UIButtonAbility::ResetVisual() {
    if (Ref<ShipSubsystemBase> subsystem = Subsystem()) SetupVisual(*subsystem, false);
}

Ref<ShipSubsystemBase> UIButtonAbility::Subsystem() const {
    return _hardpoint ? _hardpoint->GetCurrentSubsystem() : nullptr;
}

bool UIButtonAbility::AbilityIsReadyToUse(ShipSubsystemBase& subsystem) { return subsystem.IsReadyToUse(); }

// The linked turret decides before the subsystem does, so a torpedo button is ready when its
// turret is. An empty button does not count as reloading.
bool UIButtonAbility::IsReloading() const {
    Ref<ShipSubsystemBase> subsystem = Subsystem();
    return subsystem && !AbilityIsReadyToUse(_WeaponLink ? *_WeaponLink : *subsystem);
}

// ---- each frame

void UIButtonAbility::OnFrame() {
    Ref<ShipSubsystemBase> subsystem = Subsystem();
    if (!subsystem) return;
    if (subsystem->UseAmmoCount()) ShowAmmo(*subsystem);
    // ShowAmmo may have called ResetButton, which clears the hardpoint; going on would draw over
    // the empty look.
    if (!_hardpoint) return; // the last one is spent
    if (subsystem->UseDuration() && _durationImage) ShowDuration(*subsystem);
    if (_reloadAbilityImage) ShowReload(*subsystem);

    bool reloading = IsReloading();
    if (_readyImage) _readyImage->Owner().SetActive(!reloading);
    // The animator is told only when the state changes, not every frame.
    if (_reloading.Becomes(reloading) && _animator) _animator->SetBool("Reloading", reloading);
}

void UIButtonAbility::ShowAmmo(ShipSubsystemBase& subsystem) {
    int count = subsystem.CurrentAmmo();
    // The text is written only when the count differs from the last one shown.
    if (std::exchange(_prevAmmoCount, count) != count) _countText->SetText(Format("{}", count));
    if (count > 0 || _isTurret) return; // a turret counts the special torpedoes that it fires, and outlasts them
    // ResetButton leaves this flag set, so it still tells why the button is empty.
    OutOfAmmo = true;
    ResetButton();
}

void UIButtonAbility::ShowDuration(ShipSubsystemBase& subsystem) {
    float left = subsystem.GetCurrentDurationProcent();
    _durationImage->Owner().SetActive(left > 0);
    _durationImage->SetFill(left);
    // The icon is tinted while the effect lasts and goes back to the default colour once the share
    // left reaches 0.
    _abilityIconImage->SetColour(left > 0 ? _durationColor : Colour());
}

void UIButtonAbility::ShowReload(ShipSubsystemBase& subsystem) {
    std::span<const float> shots = _WeaponLink ? _WeaponLink->GetAmmoReloadTimesNormalized() : std::span<const float>();
    // A linked weapon shows the progress of the first entry in its list; without a link or
    // entries, the subsystem's total is used. At 0.4 the image is 40% full in the reloading
    // colour, and from 1 it takes the ready colour.
    float loaded = shots.empty() ? subsystem.GetTotalReloadTimeNormalized() : shots[0];
    _reloadAbilityImage->SetFill(loaded);
    _reloadAbilityImage->SetColour(loaded < 1 ? _weaponReloadingColor : _weaponReadyColor);
}

// ---- a press

void UIButtonAbility::OnPointerDown(engine::PointerEvent&) {
    if (!Subsystem()) return;
    // A copy of its own, so the last call does not depend on _uiShipAbilities, which ResetButton
    // clears.
    Ref<UIShipAbilities> panel = _uiShipAbilities;
    bool ready = !IsReloading();
    if (_WeaponLink) {
        // Weapons get the press even while reloading, since a refused one may still bring up a
        // warning; a module that is not ready ignores it.
        if (!PressWeapon(ready)) return;
    } else {
        if (!ready) return;
        _player->UseSubsystemById(static_cast<int16_t>(_hardpoint->GetSubsystemId()));
    }
    if (_animator) _animator->SetTrigger("Use");
    panel->OnUseAbility(*this);
}

// True when it fired.
bool UIButtonAbility::PressWeapon(bool ready) {
    float side = 0;
    bool inSector = _WeaponLink->IsInAttackSector(side);
    const char* type = _isMainWeapon ? "Main" : _isTurret ? "AUX" : "Torpedo";
    // Reported before any refusal, so presses that fire nothing are counted too.
    Keldrath::GameStatistics::OnFireButton(_player->SubmarineId(), type, inSector, _uIPlayerShipHud->TargetLocked,
                                           !ready);
    const Ref<PlayerController>& target = _player->GetTargetingHud()->CurrentTarget();
    if (!ready) {
        if (!inSector) _uiShipAbilities->ShowOutOfAttackSectorWarning(side <= 0, !!target);
        return false;
    }
    // A ready weapon still holds its fire while a lock is being taken.
    if (_uIPlayerShipHud->LockingTarget) {
        _uiShipAbilities->ShowCantShootWarning();
        return false;
    }

    // A turret is fired by its own hardpoint, a torpedo by that of its module. The aiming that
    // follows goes to the turret's hardpoint in both cases.
    if (_isTurret)
        _player->DetachModuleById(static_cast<int16_t>(_weaponHardpointId));
    else
        _player->UseSubsystemById(static_cast<int16_t>(_hardpoint->GetSubsystemId()));
    _player->BeginAiming(static_cast<int16_t>(_weaponHardpointId));
    // Only presses that fire get this far and renew the time, so refused ones never count towards
    // a double click. Shots at 10 and 10.2 seconds give 0.2, and aiming ends with true if that is
    // within DOUBLECLICK_TIME.
    float sinceLastPress = engine::Time::Game - std::exchange(_prevClickTime, engine::Time::Game);
    _player->StopAiming(sinceLastPress <= DOUBLECLICK_TIME);
    auto special = Subsystem().As<ShipSubsystemConsumableModule>();
    // A torpedo module has a range of its own, which counts instead of that of the turret it
    // borrows. The check comes after the shot and only warns.
    float range = special ? special->TorpedoRange() : _WeaponLink->WeaponRef->FireRange();
    if (target && target->Ship() && !_player->Ship()->TargetInFireRange(target->Ship(), range))
        _uiShipAbilities->ShowOutOfRangeWarning();
    return true;
}
