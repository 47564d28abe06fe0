// Decides when the bar over a vessel shows, how strongly, where and with which words; `HealthBarView` draws it. The
// player's own never shows, those of allies always, an enemy's on request.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/battle/player/StatusType.h"
#include "game/battle/vessels/bars/AlphaSettings.h"

class FireableBase;
class HealthBarView;
class HealthbarRoot;
class PlayerController;
class ShipBase;
namespace engine {
class CanvasGroup;
class ShaderValue;
class UiTransform;
} // namespace engine

class HealthBar : public engine::Behaviour {
public:
    Ref<FireableBase> fireable;                 // given by the vessel
    Ref<engine::UiTransform> HealthbarInstance; // the view, from the first frame on
    float DistanceToCamera = 0;                 // to the local player

    bool IsInitialized() const { return _isInitialized; }
    bool IsShown() const { return _showHealthbar; }
    void SetVisible(bool show, float showTime);                     // for that many seconds; 0: until further notice
    void SetForceHealthBar(bool force) { _forceHealthBar = force; } // the close form at any distance
    bool InDistance() const { return _forceHealthBar || DistanceToCamera < _showDistance; }
    void SetDefaultHealth(int health) { _defaultHealth = static_cast<float>(health); }
    float GetDefaultHealth() const { return _defaultHealth; }
    float GetCurrentHealth() const;
    void SetColor(Colour colour);
    void SetNoiseStatus(int alarmLevel, float noiseValue);
    void SetPlayerStatusActive(StatusType status, bool isActive);
    void Suspend() { _isSuspended = true; } // being disabled next leaves it on the screen
    void RemoveHealthBar();
    bool IsOfTarget() const { return _isOfTarget; }
    // Adds the place that it needs on the screen. To keep clear of the others it drops its words, and then moves up,
    // but over one only: in a higher pile nobody could tell whose is whose. Then it hides, as it does over controls and
    // for a boat of which one sees nothing.
    void TakeRoom(std::vector<Rect>& taken);

    // Points behind the camera are mirrored to just before it; then the result is true.
    static bool WorldToScreenPointProjected(Vec3& screenPosition, const engine::Camera& camera, Vec3 worldPosition);
    // The point at that distance from the screen's centre, in units of 1080, towards the given one. The angle counts
    // clockwise from above.
    static Vec3 ScreenPointEdgeClamp(Vec2 screenPosition, float distanceFromCenter, float& angle);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Routine HideAfter(float seconds);
    static void TellOfEnemy();
    void FollowHull();
    void Refresh(PlayerController& owner, PlayerController& viewer);
    void ShowDown();
    void ShowDistance(PlayerController& owner, PlayerController& viewer);
    void ChooseOpacity();
    bool IsBehindAHull() const;
    void Fade();
    void UpdateScreen();

    // Set in the template.
    Ref<engine::Object> _healthBarPrefab;
    float _yOffset = 0; // above the vessel, in units of 1080
    float _showDistance = 1000;
    AlphaSettings _alphaSettings;

    Ref<ShipBase> _ship;
    Ref<engine::Camera> _cam;
    Ref<HealthbarRoot> _healthbarRoot;
    Ref<HealthBarView> _healthBarView;
    Ref<engine::CanvasGroup> _canvasGroup;
    Ref<engine::ShaderValue> _interpolator; // plays when the bar appears; or none
    engine::Running _showTime;
    Colour _color;
    float _defaultHealth = 0;
    float _canvasAlpha = 0; // that it fades to
    Vec2 _anchor;           // over the vessel, in units of 1080
    float _lift = 0, _wantedLift = 0;
    int _prevDist = -1;
    bool _isOfTarget = false, _hasWords = false, _isHidden = false, _isCrowdedOut = false;
    bool _showHealthbar = false, _forceHealthBar = false, _isInDistance = false, _animated = false;
    bool _shipIsDown = false, _deathStarted = false, _isSuspended = false, _isInitialized = false;
};
