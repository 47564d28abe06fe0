// Chooses the local player's target: the visible enemy whose rectangle on the screen lies under the aim point. It keeps
// a target for a moment after the player looked away, and frames it. Aiming systems and the camera read its choice.
#pragma once

#include "game/battle/hud/HudParts.h"

class AttackSectorDisplay;
class CameraFovControl;
class UIPlayerShipHud;

class UIPlayerTargetingHud : public engine::Behaviour {
public:
    void Setup(const Ref<PlayerController>& player, const Ref<UIPlayerShipHud>& shipHud);
    void OnSetPlayerShip(const Ref<ShipBase>& ship) { _playerShip = ship; }
    void UpdateIsAiming(bool isAiming);

    const Ref<PlayerController>& CurrentTarget() const { return _currentTarget; } // or none
    Rect Frame() const; // around the target, in units of the canvas; empty while there is none
    bool IsLookingAtTargetRect();

    static std::optional<Vec2>
    AimPoint(const PlayerController& player); // on the screen; none without the battle's camera

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void UpdateRects();
    void UpdateShipIndicator();
    void KeepOrDropTarget();
    void LookForTarget();
    void UpdateActiveTargetRect();
    void ShowReach();
    void SetCurrentTarget(const Ref<PlayerController>& candidate);
    engine::Object& PlaceRectOf(const Ref<PlayerController>& player); // a hidden one, over its vessel
    bool IsLookingAtRect(engine::Object& rect) const;
    const Ref<CameraFovControl>& FovControl(); // or none

    // Set in the template. All rectangles have their anchors at 0,0 and their pivot at 0,1.
    Ref<engine::Object> _targetRectPrefab, _activeTargetRect;
    Ref<engine::Object> _activeTargetAimingRect, _activeTargetBoundsRect, _aimPredictionMarker; // optional
    Ref<engine::Image> _frameImage;                                                             // optional
    Ref<engine::CanvasGroup> _lockGroup;                                                        // optional
    Ref<AttackSectorDisplay> _attackSectorDisplay;                                              // optional
    float _rectPaddingRatio = 0.1f, _activeTargetRectPaddingRatio = 0; // shares of the screen's height
    bool _alwaysShowActiveTargetRect = false;                          // else only in aim mode
    float _shipIndicatorTiltX = 35;
    float _targetLossDelay = 0, _targetSwitchDelay = 2;

    Ref<PlayerController> _player, _currentTarget;
    Ref<ShipBase> _playerShip;
    Ref<UIPlayerShipHud> _shipHud;
    Ref<CameraFovControl> _cameraFovControl;
    std::vector<std::pair<Ref<PlayerController>, Ref<engine::Object>>> _playerToRectMapping;
    std::vector<Ref<PlayerController>> _highlighted; // whose health bars are forced on
    float _lastTargetLookTime = 0;
    bool _isAiming = false;
    LastShown<bool> _reached; // by the main weapon
};
