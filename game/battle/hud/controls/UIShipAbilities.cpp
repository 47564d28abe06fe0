#include "game/battle/hud/controls/UIShipAbilities.h"

#include "engine/sound/Sound.h"
#include "engine/ui/layout/UiTransform.h"
#include "game/battle/hud/controls/UIButtonAbility.h"
#include "game/battle/hud/controls/UIWeaponSwitchButton.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/ShipSubsystemConsumableModule.h"
#include "game/battle/vessels/ShipHardpoint.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/services/texts/LocalizeText.h"

COMPONENT(UIShipAbilities, FIELD(_abilityButtons), FIELD(_torpedoButtons), FIELD(_ultimateButton),
          FIELD(_cantShootWarning), FIELD(_outOfAttackSectorWarning), FIELD(_outOfRangeWarning), FIELD(_sectorText),
          FIELD(_directionSprite), FIELD(WeaponSwitchButtons))

static ShipSubsystemConsumableModule* ModuleIn(const Ref<ShipHardpoint>& hardpoint) {
    return hardpoint ? dynamic_cast<ShipSubsystemConsumableModule*>(hardpoint->GetCurrentSubsystem().TryGet())
                     : nullptr;
}

void UIShipAbilities::OnEnabled() {
    UpdatePlayerEquipmentList();
    HideWarnings();
}

void UIShipAbilities::UpdatePlayerEquipmentList() {
    for (const auto& button : _abilityButtons) button->ResetButton();
    for (const auto& button : _torpedoButtons) button->ResetButton();
    _ultimateButton->ResetButton();
    _loading.Stop();
    _loading = StartRoutine(LoadPlayer());
}

engine::Routine UIShipAbilities::LoadPlayer() {
    co_await engine::Until([] { return PlayerController::GlobalPlayer && PlayerController::GlobalPlayer->Ship(); });
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    if (!player->HardpointSystem()) co_return;

    size_t nextWeapon = 0, nextModule = 0;
    for (const Ref<ShipHardpoint>& hardpoint : player->HardpointSystem()->Hardpoints()) {
        Ref<ShipSubsystemBase> subsystem = hardpoint->GetCurrentSubsystem();
        if (!subsystem || subsystem->SubsystemControlType == S::SubSystemControlType::AUTO) continue;
        ShipSubsystemConsumableModule* module = ModuleIn(hardpoint);
        if (!module) {
            if (nextWeapon < _torpedoButtons.size()) _torpedoButtons[nextWeapon++]->Setup(player, hardpoint, this);
        } else if (module->CurrentAmmo() < 1) {
            if (!module->UseAmmoCount()) _ultimateButton->Setup(player, hardpoint, this);
        } else if (module->IsTorpedo()) {
            BindModule(hardpoint, _torpedoButtons, nextWeapon);
        } else {
            BindModule(hardpoint, _abilityButtons, nextModule);
        }
    }
}

void UIShipAbilities::BindModule(const Ref<ShipHardpoint>& hardpoint, const Buttons& buttons, size_t& next) {
    if (next >= buttons.size()) return;
    const String& item = hardpoint->GetCurrentSubsystem()->ItemId;
    _subsystemLinks.Add(item, next++);
    buttons[_subsystemLinks.At(item)]->Setup(PlayerController::GlobalPlayer, hardpoint, this);
}

void UIShipAbilities::OnUseAbility(UIButtonAbility& button) {
    ShipSubsystemConsumableModule* module = ModuleIn(button.GetHardpoint());
    if (!module || module->IsTorpedo()) return;
    PlayerController::GlobalPlayer->AddHashtableScore(CustomProperties::TOTAL_MODULES_COUNT, 1);
    engine::Sound::Play("module_use");
}

// ---- warnings, one at a time

void UIShipAbilities::ShowOutOfAttackSectorWarning(bool left, bool hasTarget) {
    Vec3 scale = _directionSprite->LocalScale();
    _directionSprite->SetLocalScale({std::copysign(scale.x, left ? -1.f : 1.f), scale.y, scale.z});
    _sectorText->SetKey(hasTarget ? "hud_out_of_sector" : "hud_turn_the_bow");
    Warn(_outOfAttackSectorWarning);
}

void UIShipAbilities::ShowCantShootWarning() { Warn(_cantShootWarning); }
void UIShipAbilities::ShowOutOfRangeWarning() { Warn(_outOfRangeWarning); }

void UIShipAbilities::HideWarnings() {
    _warning.Stop();
    for (const auto& warning : {_cantShootWarning, _outOfAttackSectorWarning, _outOfRangeWarning})
        warning->SetActive(false);
}

void UIShipAbilities::Warn(const Ref<engine::Object>& warning) {
    HideWarnings();
    _warning = StartRoutine(ShowForAWhile(warning));
    engine::Sound::Play("fire_lock");
}

engine::Routine UIShipAbilities::ShowForAWhile(Ref<engine::Object> warning) {
    warning->SetActive(true);
    co_await engine::Seconds(3);
    warning->SetActive(false);
}
