/*
 * Shows an arrow while the enemy's screen point lies outside the main panel. The work hangs on the
 * camera targeting event, subscribed while the component is enabled, and needs the panel that
 * OnStarted looks up. For an ally the arrow is hidden and the component switches itself off.
 */
#include "game/battle/hud/ship/UIOffscreenIcon.h"

#include "engine/ui/widgets/Image.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/bars/HealthBar.h"

COMPONENT(UIOffscreenIcon, FIELD(_image), FIELD(_colorSource), FIELD(_disablingGameObject), FIELD(_deathIcon),
          FIELD(_farUiObject), FIELD(_closeUiObject), FIELD(_baseTransform), FIELD(_rotationTarget),
          FIELD(_distanceFromCenter))

void UIOffscreenIcon::SetSameTeam(bool same) {
    _sameTeam = same;
    // Passing false just stores the value; it does not enable the component again.
    if (!same) return;
    _disablingGameObject->SetActive(false);
    SetEnabled(false);
}

void UIOffscreenIcon::OnStarted() {
    if (UIPanelsBehaviour::Instance) _mainRectTransform = &engine::UiTransform::Of(*UIPanelsBehaviour::Instance);
}

void UIOffscreenIcon::OnEnabled() {
    // An ally that gets enabled again is switched off here before it can subscribe.
    if (_sameTeam) return SetSameTeam(true);
    CameraTargetingControl::OnCameraTargetingLateUpdate.Subscribe(this, &UIOffscreenIcon::UpdateScreen);
}

void UIOffscreenIcon::OnDisabled() { CameraTargetingControl::OnCameraTargetingLateUpdate.Unsubscribe(this); }

void UIOffscreenIcon::UpdateScreen() {
    const Ref<PlayerController>& local = PlayerController::GlobalPlayer;
    if (!_mainRectTransform || !local) return;
    if (!OffscreenIconsEnabled || _deathIcon->IsActiveInHierarchy()) return _disablingGameObject->SetActive(false);
    // With neither view showing, the arrow is left as it was.
    if (!_farUiObject->IsActiveInHierarchy() && !_closeUiObject->IsActiveInHierarchy()) return;

    Vec2 enemy = _baseTransform->Position().XY();
    _inside = _mainRectTransform->Contains(enemy);
    _disablingGameObject->SetActive(!_inside && !local->IsDead());
    if (_inside) return;

    float angle = 0;
    _disablingGameObject->Place().SetPosition(HealthBar::ScreenPointEdgeClamp(enemy, _distanceFromCenter, angle));
    // Uses the angle that the clamp above hands back.
    _rotationTarget->SetEuler({0, 0, -angle});
    // The arrow takes the source's colour but not its transparency.
    _image->SetColour(_colorSource->Colour().WithAlpha(1));
}
