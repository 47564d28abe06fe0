// What the local player sees of the own vessel, on the panel "Player": hull, crosshair, hit mark, status icons and the
// switch into aim mode. The participant sets it up and drives it; it follows the camera's event, not the frame.
#pragma once

#include "engine/core/Layers.h"
#include "engine/motion/Tween.h"
#include "game/battle/hud/HudParts.h"
#include "game/battle/player/StatusType.h"

class InputHandler;
class PlayerTargetableSearcher;
class UIDefaultAimingHud;
class UIGuidedWeaponAimingHud;
class UIPlayerTargetingHud;

class UIPlayerShipHud : public engine::Behaviour {
public:
    bool TargetLocked = false, LockingTarget = false; // written by the aiming system

    void Setup(const Ref<PlayerController>& player, const Ref<PlayerTargetableSearcher>& searcher);
    void OnShipLoaded(const Ref<engine::Sprite>& icon = {}); // measures the hull; the icon is not shown
    void ResetHud();                                         // at a respawn
    void InstantiateBoatAvatar(const Ref<ShipBase>& ship);

    void SetTargetingHud(const Ref<ShipSubsystemBase>& subsystem); // the active weapon
    void SetIsDirectionValid(bool valid);
    void SetStatusIconActive(StatusType statusType, bool active);
    void OnHitTarget();
    void NotifyWasSpotted();

    bool IsAiming() const;   // follows `TriggerAiming` a frame later
    void TriggerAiming();    // into aim mode, or out of it
    void ResetAimingState(); // out of it, silently
    Ref<::InputHandler> InputHandler() const;
    const Ref<engine::Object>& ShipIndicator() const { return _shipIndicator; }

    const Ref<UIPlayerTargetingHud>& GetDefaultTargetingHud() const { return _defaultTargetingHud; }
    const Ref<UIPlayerTargetingHud>& GetGuidedWeaponTargetingHud() const { return _guidedTargetingHud; }
    const Ref<UIDefaultAimingHud>& GetDefaultAimingHud() const { return _defaultAimingHud; }
    const Ref<UIGuidedWeaponAimingHud>& GetGuidedWeaponAimingHud() const { return _guidedWeaponAimingHud; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void UpdateHud();
    void UpdateHealth();
    void UpdateHitMarker();
    void UpdateCrosshair();
    bool IsOnCollisionCourse() const;
    bool IsAground();
    void OnWeaponShoot(const Ref<PlayerController>& shooter);
    engine::Routine FlashSpotted();

    // Set in the template.
    Ref<engine::Text> _shipHealthText;
    Ref<engine::Image> _shipHealthSliderSimple, _shipHealedHealthSlider;
    Ref<engine::UiTransform> _alernessDanger;
    std::vector<Ref<engine::Image>> _shipCrosshairElements, _aimButtonPlusIcon, _aimButtonMinusIcon;
    Ref<engine::Image> _shipCrosshairHitEffect, _shipCrosshairZoomEffect;
    Ref<engine::Image> _depressurizationStatusIcon, _fireStatusIcon, _turbineMalfunctionStatusIcon;
    Ref<engine::Image> _invulnerabilityStatusIcon;
    Ref<engine::Graphic> _spottedNotification;
    Ref<engine::Object> _aimButton, _shipIndicator, _defaultShipAvatar, _collisionWarning, _centerPoint;
    Ref<engine::Object> _agroundWarning;
    Ref<engine::Object> _crosshairPrimary, _crosshairSecondary, _primaryWeaponCrosshair, _secondaryWeaponCrosshair;
    Ref<engine::Object> _shootingCrosshair, _crosshairAimingMode;
    Ref<engine::Transform> _crosshairReloading;
    Ref<engine::Sprite> _primaryWeaponHit, _secondaryWeaponHit;
    Ref<UIDefaultAimingHud> _defaultAimingHud;
    Ref<UIGuidedWeaponAimingHud> _guidedWeaponAimingHud;
    Ref<UIPlayerTargetingHud> _defaultTargetingHud, _guidedTargetingHud;
    float _forecastTime = 5; // how many seconds ahead a collision is looked for

    Ref<PlayerController> _player;
    Ref<PlayerTargetableSearcher> _playerSearcher;
    mutable Ref<::InputHandler> _inputHandler;
    Ref<ShipSubsystemBase> _currentActiveSubsystem;
    Ref<engine::Object> _shipAvatar;
    engine::Tween _shotPulse;
    engine::LayerSet _layerMask;
    LastShown<std::pair<int, int>> _health;
    int startHealth = 0;
    float _freeUntil = 0; // when the boat last moved, or was not meant to
    float _hitLightning = 0, _zoomEffectAlpha = 0, _zoomEffectAlphaRef = 0;
    float _shipLength = 0, _shipRadius = 0; // largest and smallest half-extent of the hull
    bool _isShipReady = false, wasForceTouch = false;
    bool _isGoingToSniperMode = false; // aim mode as it was last asked for
};
