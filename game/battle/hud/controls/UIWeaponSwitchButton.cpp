#include "game/battle/hud/controls/UIWeaponSwitchButton.h"

#include "engine/ui/widgets/Image.h"
#include "game/battle/hud/ship/UICrosshairReloading.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/vessels/ShipHardpoint.h"
#include "game/battle/weapons/Weapon.h"

COMPONENT(UIWeaponSwitchButton, FIELD(_icon), FIELD(_weaponReloading), FIELD(_crosshairReloading))

void UIWeaponSwitchButton::Setup(const Ref<ShipHardpoint>& hardpoint, const Ref<UIShipAbilities>& abilities) {
    _hardpoint = hardpoint;
    _shipAbilities = abilities;
    Ref<ShipSubsystemBase> subsystem = hardpoint->GetCurrentSubsystem();
    _icon->SetSprite(subsystem->SusbsystemIcon);
    _icon->SetKeepAspect(true);

    auto* turret = dynamic_cast<ShipTurret*>(&*subsystem);
    if (!turret) return;
    const S::WeaponDef& def = *turret->WeaponRef->Def;
    _weaponReloading->CreateBullets(def.PjlInBurst(), def.HandleType());
    _crosshairReloading->CreateBullets(def.PjlInBurst(), def.HandleType());
    _crosshairReloading->SetupDistance(turret->WeaponRef->FireRange());
}

void UIWeaponSwitchButton::OnFrame() {
    Ref<ShipSubsystemBase> subsystem = _hardpoint ? _hardpoint->GetCurrentSubsystem() : nullptr;
    if (!subsystem) return;
    std::span<const float> progress = subsystem->GetAmmoReloadTimesNormalized();
    _weaponReloading->UpdateReloadBar(progress);
    _crosshairReloading->UpdateReloadBar(progress);
}
