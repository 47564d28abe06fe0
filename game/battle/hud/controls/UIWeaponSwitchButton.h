// Shows the weapon of one hardpoint: its icon, and its reload on the button and at the crosshair.
#pragma once

#include "game/battle/hud/HudParts.h"

class UICrosshairReloading;
class UIShipAbilities;
class UIWeaponReloading;

class UIWeaponSwitchButton : public engine::Behaviour {
public:
    void Setup(const Ref<ShipHardpoint>& hardpoint, const Ref<UIShipAbilities>& abilities);
    const Ref<ShipHardpoint>& GetHardpoint() const { return _hardpoint; }

protected:
    void OnFrame() override;

private:
    Ref<engine::Image> _icon;
    Ref<UIWeaponReloading> _weaponReloading;
    Ref<UICrosshairReloading> _crosshairReloading;
    Ref<ShipHardpoint> _hardpoint;
    Ref<UIShipAbilities> _shipAbilities;
};
