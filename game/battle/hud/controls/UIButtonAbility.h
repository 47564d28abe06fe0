// The button of one weapon, special torpedo or module: shows its stock, reload and duration, and uses it as soon as it
// is pressed down. UIShipAbilities binds it.
#pragma once

#include "engine/ui/canvas/PointerEvents.h"
#include "game/battle/hud/HudParts.h"

class ShipTurret;
class UIPlayerShipHud;
class UIShipAbilities;
class UIWeaponReloading;

class UIButtonAbility : public engine::Behaviour, public engine::IPointerDown, public engine::IPointerUp {
public:
    static constexpr float DOUBLECLICK_TIME = 0.4f; // a second press within it fires a burst
    bool OutOfAmmo = false;

    void Setup(const Ref<PlayerController>& player, const Ref<ShipHardpoint>& hardpoint,
               const Ref<UIShipAbilities>& panel);
    void SetupVisual(const ShipSubsystemBase& subsystem, bool forceHideCount);
    void SetupDefoultView(); // the look of an empty button
    void ResetButton();      // empties it
    void ResetVisual();

    const Ref<ShipHardpoint>& GetHardpoint() const { return _hardpoint; }
    bool IsReloading() const;
    static bool AbilityIsReadyToUse(ShipSubsystemBase& subsystem);

    void OnPointerDown(engine::PointerEvent&) override;
    void OnPointerUp(engine::PointerEvent&) override {}

protected:
    void OnFrame() override;

private:
    Ref<ShipSubsystemBase> Subsystem() const; // or none
    void ShowAmmo(ShipSubsystemBase& subsystem);
    void ShowDuration(ShipSubsystemBase& subsystem);
    void ShowReload(ShipSubsystemBase& subsystem);
    bool PressWeapon(bool ready);

    // Set in the template; only the first three must be there.
    Ref<engine::Image> _emptyImage, _abilityIconImage;
    Ref<engine::Text> _countText, _titleText;
    Ref<engine::Image> _abilityBorderImage, _reloadAbilityImage, _readyImage, _durationImage;
    Ref<engine::Object> _countRoot;
    Ref<engine::Animator> _animator;
    Ref<UIWeaponReloading> _weaponReloading;
    Colour _weaponReloadingColor, _weaponReadyColor, _durationColor;

    Service<ILocalization> _localizationData;
    Ref<PlayerController> _player;
    Ref<ShipHardpoint> _hardpoint;
    Ref<UIShipAbilities> _uiShipAbilities;
    Ref<UIPlayerShipHud> _uIPlayerShipHud;
    Ref<ShipTurret> _WeaponLink; // what fires; a special torpedo leaves through the main weapon
    int _weaponHardpointId = 0, _prevAmmoCount = -1;
    float _prevClickTime = -1;
    bool _isTurret = false, _isMainWeapon = false;
    LastShown<bool> _reloading;
};
