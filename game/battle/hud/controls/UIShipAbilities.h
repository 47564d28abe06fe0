// The fire and module buttons. Each time it is shown it gives every subsystem of the local vessel that is worked by
// hand a button; a module keeps its place over respawns. Also the warnings of a shot that cannot be fired, or cannot
// hit.
#pragma once

#include "base/Map.h"
#include "game/battle/hud/HudParts.h"

class LocalizeText;
class UIButtonAbility;
class UIWeaponSwitchButton;

class UIShipAbilities : public engine::Behaviour {
public:
    std::vector<Ref<UIWeaponSwitchButton>> WeaponSwitchButtons; // the tutorial points at them

    void UpdatePlayerEquipmentList(); // empties all buttons and binds them anew
    void OnUseAbility(UIButtonAbility& button);
    void ShowOutOfAttackSectorWarning(bool left, bool hasTarget = true);
    void ShowCantShootWarning();
    void ShowOutOfRangeWarning();

protected:
    void OnEnabled() override;

private:
    using Buttons = std::vector<Ref<UIButtonAbility>>;

    engine::Routine LoadPlayer();
    void BindModule(const Ref<ShipHardpoint>& hardpoint, const Buttons& buttons, size_t& next);
    void HideWarnings();
    void Warn(const Ref<engine::Object>& warning);
    engine::Routine ShowForAWhile(Ref<engine::Object> warning);

    // Set in the template.
    Buttons _abilityButtons, _torpedoButtons;
    Ref<UIButtonAbility> _ultimateButton;
    Ref<engine::Object> _cantShootWarning, _outOfAttackSectorWarning, _outOfRangeWarning;
    Ref<LocalizeText> _sectorText;
    Ref<engine::UiTransform> _directionSprite; // points right

    Map<String, size_t> _subsystemLinks; // an item's place among its buttons
    engine::Running _warning, _loading;
};
