/*
 * Finds the enemy whose screen rectangle lies under the aim point, holds it as the current target
 * and draws the frames around it. While the component is enabled, UpdateRects runs at the camera's
 * targeting event and first decides whether the old target stays, then looks for another, then
 * places the frames. SetCurrentTarget is where both decisions end, and its delay can refuse a
 * change or a drop. The padded bounds rectangle placed last in one update is what the old target
 * is tested against in the next. Setup has to come first, as without a player UpdateRects does
 * nothing.
 */
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/canvas/CanvasScaler.h"
#include "engine/ui/layout/UiTransform.h"
#include "engine/ui/widgets/Image.h"
#include "game/battle/cameras/CameraControl.h"
#include "game/battle/cameras/CameraFovControl.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/targeting/AimingHelper.h"
#include "game/battle/targeting/AttackSectorDisplay.h"
#include "game/battle/targeting/PlayerTargetingController.h"
#include "game/battle/targeting/Targetable.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/switches/UiBotController.h"

COMPONENT(UIPlayerTargetingHud, FIELD(_targetRectPrefab), FIELD(_activeTargetRect), FIELD(_activeTargetAimingRect),
          FIELD(_activeTargetBoundsRect), FIELD(_aimPredictionMarker), FIELD(_attackSectorDisplay), FIELD(_frameImage),
          FIELD(_lockGroup), FIELD(_rectPaddingRatio), FIELD(_activeTargetRectPaddingRatio),
          FIELD(_alwaysShowActiveTargetRect), FIELD(_shipIndicatorTiltX), FIELD(_targetLossDelay),
          FIELD(_targetSwitchDelay))

// Rectangles of vessels count in pixels from the upper left corner.
namespace {

// Goes to the status bar of a vessel that loses its highlight; the highlight itself passes 0.
constexpr float OldTargetBarSeconds = 12;

// Turns y over, because anchors count from the bottom, and divides by the scale to get from pixels
// to canvas units. With a screen 1080 high and a scale of 2, a rectangle at y 200 is anchored at
// (1080 - 200) / 2 = 440. The object needs its pivot at the upper left corner for this to fit.
void SetScreenRect(engine::Object& object, Rect rect) {
    engine::UiTransform& place = engine::UiTransform::Of(object);
    Vec2 scale = place.WorldScale().XY();
    place.SetAnchoredPosition(Vec2(rect.x, engine::Screen::Size().y - rect.y) / scale);
    place.SetSizeDelta(rect.Size() / scale);
}

// Pads both axes by a share of the height, so the margin is equal on all four sides. A share of
// 0.1 on a screen 1080 high is 108 pixels, which turns 200 by 100 into 416 by 316.
Rect AddPaddingToRect(Rect rect, float shareOfHeight) {
    Vec2 padding(engine::Screen::Size().y * shareOfHeight);
    return Rect::Between(rect.Min() - padding, rect.Max() + padding);
}

Rect GrownTo(Rect rect, Vec2 point) { return Rect::Between(Min(rect.Min(), point).XY(), Max(rect.Max(), point).XY()); }

// The sign of the dot product tells the side of the camera's plane. The rectangle tests need this
// beside them, since a point behind the eye can project onto the screen too.
// CameraControl::Instance must exist.
bool IsBeforeCamera(const engine::Component& thing) {
    const engine::Transform& eye = CameraControl::Instance->Camera->Place();
    return Dot(thing.Place().Position() - eye.Position(), eye.Forward()) >= 0;
}

void ReleaseHealthBar(const Ref<PlayerController>& player) {
    if (!player || !player->Ship()) return;
    player->Ship()->SetStatusBarVisible(true, OldTargetBarSeconds);
    player->Ship()->SetForceHealthBar(false);
}

void ShowIfThere(const Ref<engine::Object>& object, bool shown) {
    if (object) object->SetActive(shown);
}

} // namespace

void UIPlayerTargetingHud::Setup(const Ref<PlayerController>& player, const Ref<UIPlayerShipHud>& shipHud) {
    _player = player;
    _shipHud = shipHud;
}

// Clears the target directly, because SetCurrentTarget could refuse within its switch delay and
// would leave the old bar up for a while.
void UIPlayerTargetingHud::OnEnabled() {
    if (_currentTarget && _currentTarget->Ship()) {
        _currentTarget->Ship()->SetStatusBarVisible(false, 0);
        _currentTarget->Ship()->SetForceHealthBar(false);
    }
    _currentTarget = {};
    CameraTargetingControl::OnCameraTargetingLateUpdate.Subscribe(this, &UIPlayerTargetingHud::UpdateRects);
}

void UIPlayerTargetingHud::OnDisabled() {
    CameraTargetingControl::OnCameraTargetingLateUpdate.Unsubscribe(this);
    UpdateIsAiming(false); // nobody tells it any more, and the view must widen again
}

const Ref<CameraFovControl>& UIPlayerTargetingHud::FovControl() {
    // A failed search is not remembered, so the lookup repeats until the camera has come into
    // being.
    if (!_cameraFovControl && CameraControl::Instance)
        _cameraFovControl = CameraControl::Instance->Find<CameraFovControl>();
    return _cameraFovControl;
}

void UIPlayerTargetingHud::UpdateIsAiming(bool isAiming) {
    // Zoom is set on a change alone, so repeating the same value costs nothing. FovControl() also
    // fills the member that is used right after it.
    if (std::exchange(_isAiming, isAiming) != isAiming && FovControl()) _cameraFovControl->SetZoomed(isAiming);
}

// Starts from the middle of the screen, 960, 540 at 1920 by 1080, with the focal distance as
// depth, and lets the rig turn that into its unjittered point.
std::optional<Vec2> UIPlayerTargetingHud::AimPoint(const PlayerController& player) {
    const Ref<CameraControl>& rig = CameraControl::Instance;
    if (!rig) return {};
    float depth = player.PlayerTargetingController()->CalculateFocalDistance(*rig);
    return rig->GetUnjitteredScreenPoint(Vec3(engine::Screen::Size() / 2, depth)).XY();
}

bool UIPlayerTargetingHud::IsLookingAtRect(engine::Object& rect) const {
    std::optional<Vec2> point = AimPoint(*_player);
    return point && engine::UiTransform::Of(rect).Contains(*point);
}

// The rectangle stays inactive and serves for hit tests. Entries whose player is gone are cleared
// out just before a new one is made, which invalidates the iterator, so it is set again from
// emplace. The player must have a ship.
engine::Object& UIPlayerTargetingHud::PlaceRectOf(const Ref<PlayerController>& player) {
    auto known = std::ranges::find(_playerToRectMapping, player, [](const auto& entry) { return entry.first; });
    if (known == _playerToRectMapping.end()) {
        std::erase_if(_playerToRectMapping, [](const auto& entry) { // survival brings ever new enemies
            if (!entry.first) entry.second->Destroy();
            return !entry.first;
        });
        known = _playerToRectMapping.emplace(_playerToRectMapping.end(), player,
                                             _targetRectPrefab->Copy({.parent = &Owner()}));
        known->second->SetActive(false);
    }
    SetScreenRect(*known->second, player->Ship()->CalculateScreenRect());
    return *known->second;
}

// Tests the vessel's own rectangle, placed afresh, and not the padded bounds that KeepOrDropTarget
// prefers. The answer can thus be no while the target is still held.
bool UIPlayerTargetingHud::IsLookingAtTargetRect() {
    return _currentTarget && !_currentTarget->IsDead() && IsBeforeCamera(*_currentTarget) &&
           IsLookingAtRect(PlaceRectOf(_currentTarget));
}

void UIPlayerTargetingHud::UpdateRects() {
    if (!_player || !CameraControl::Instance) return;
    UpdateShipIndicator();
    // Dropping comes before searching, so that a new enemy can take the free place in the same
    // update, and the frames come last to show the final choice.
    KeepOrDropTarget();
    LookForTarget();
    UpdateActiveTargetRect();

    bool hasTarget = _currentTarget && _currentTarget->Ship();
    if (FovControl()) {
        Vec3 eye = _cameraFovControl->Place().Position();
        // A distance of 0 stands for no target.
        _cameraFovControl->SetDistanceToTarget(hasTarget ? Distance(eye, _currentTarget->Ship()->Place().Position())
                                                         : 0);
    }
    ShowIfThere(_aimPredictionMarker, hasTarget);
    if (_aimPredictionMarker && hasTarget) {
        Vec3 point = _player->AimingHelper()->PredictHitPoint();
        // The point is used as it comes, with y counted from the bottom; only the rectangles need
        // y turned over.
        _aimPredictionMarker->Place().SetPosition(CameraControl::Instance->Camera->WorldToScreen(point).XY());
    }
}

void UIPlayerTargetingHud::UpdateShipIndicator() {
    engine::Object& indicator = *_shipHud->ShipIndicator();
    indicator.SetActive(_isAiming);
    if (!_isAiming || !_playerShip) return;
    // Heading of the ship relative to the view: ship at 120 and camera at 90 give 30, so the
    // indicator turns by 120 and the sector display gets -30. The tilt and the turn must keep
    // their order in the product, as rotations do not commute.
    float bow = _playerShip->Place().Euler().y - CameraControl::Instance->Camera->Place().Euler().y;
    indicator.Place().SetRotation(Quat::About(Vec3::Right(), _shipIndicatorTiltX) * Quat::About(Vec3::Up(), bow + 90));
    if (!_attackSectorDisplay) return;
    _attackSectorDisplay->SetDirectionAngle(-bow);
    _attackSectorDisplay->SetFiringSectorAngle(_playerShip->GetFiringSectorAngle());
    _attackSectorDisplay->SetFiringSectorRotation(_playerShip->GetFiringSectorRotation());
}

void UIPlayerTargetingHud::KeepOrDropTarget() {
    if (!_currentTarget || _currentTarget->IsDead()) return SetCurrentTarget({});
    // A target out of sight skips the loss delay, but SetCurrentTarget still holds it for the
    // switch delay. With delays of 0 and 2 and a last look at 10.0, the drop is refused at 11.5
    // and goes through at 12.1.
    bool visible = _player->CheckPlayerVisibility(_currentTarget);
    if (visible && IsBeforeCamera(*_currentTarget) &&
        IsLookingAtRect(_activeTargetBoundsRect ? *_activeTargetBoundsRect : PlaceRectOf(_currentTarget)))
        _lastTargetLookTime = engine::Time::Game;
    else if (!visible || engine::Time::Game - _lastTargetLookTime > _targetLossDelay)
        SetCurrentTarget({});
}

void UIPlayerTargetingHud::LookForTarget() {
    for (const Ref<Targetable>& enemy : Targetable::GetAllLiveTargets(_player->GetTeam())) {
        if (!enemy) continue;
        const Ref<PlayerController>& player = enemy->Player();
        // The conditions run from cheap to dear, so rectangles are made just for living, visible
        // enemies in front. The loop goes on after a hit, because other vessels may still have a
        // bar to release.
        if (player && !player->IsDead() && IsBeforeCamera(*enemy) && _player->CheckPlayerVisibility(player) &&
            IsLookingAtRect(PlaceRectOf(player)))
            SetCurrentTarget(player);
        else if (player != _currentTarget && std::erase(_highlighted, player))
            ReleaseHealthBar(player); // only glanced at; else every bar would end up large for good
    }
}

void UIPlayerTargetingHud::SetCurrentTarget(const Ref<PlayerController>& candidate) {
    // Until the delay since the last look at the old target has passed, another enemy merely gets
    // its health bar enlarged. The current target takes this branch too, which is how a newly
    // chosen one gets its bar in a later update.
    if (candidate == _currentTarget || engine::Time::Game - _lastTargetLookTime <= _targetSwitchDelay) {
        if (!candidate) return;
        if (std::ranges::count(_highlighted, candidate) == 0) _highlighted.push_back(candidate);
        candidate->Ship()->SetStatusBarVisible(true, 0);
        return candidate->Ship()->SetForceHealthBar(true);
    }
    std::erase(_highlighted, _currentTarget);
    ReleaseHealthBar(_currentTarget);
    if (!UiBotController::EnableAiControlForPlayer) _player->NotifyTargetChanged();
    _currentTarget = candidate;
}

// Corners 0 and 2 lie diagonally and suffice for an upright rectangle. The result is also empty
// for a held target whose frame is hidden, for instance outside aim mode.
Rect UIPlayerTargetingHud::Frame() const {
    if (!_activeTargetRect->IsActiveInHierarchy()) return {};
    std::array<Vec3, 4> corners = engine::UiTransform::Of(*_activeTargetRect).WorldCorners();
    float unit = engine::CanvasScaler::PixelsAUnit();
    return Rect::Between(corners[0].XY() / unit, corners[2].XY() / unit);
}

// What the main weapon can't reach has a grey frame, on which no lock closes.
void UIPlayerTargetingHud::ShowReach() {
    constexpr Colour Near = Colour::Hex(0xFF6A60), Far = Colour::Hex(0xA9B8BC);
    const Ref<ShipBase>& own = _player->Ship();
    // Without an own vessel the target counts as reached.
    bool reached = !own || own->TargetInFireRange(_currentTarget->Ship(), own->MainWeaponRange());
    if (!_reached.Becomes(reached)) return;
    if (_frameImage) _frameImage->SetColour(reached ? Near : Far);
    if (_lockGroup) _lockGroup->SetAlpha(reached ? 1 : 0);
}

void UIPlayerTargetingHud::UpdateActiveTargetRect() {
    // A dead target may still be held by the switch delay, but its frames disappear at once.
    bool hasTarget = _currentTarget && !_currentTarget->IsDead();
    bool inFront = hasTarget && IsBeforeCamera(*_currentTarget);
    _activeTargetRect->SetActive(inFront && (_isAiming || _alwaysShowActiveTargetRect));
    ShowIfThere(_activeTargetAimingRect, inFront && _isAiming && _aimPredictionMarker);
    ShowIfThere(_activeTargetBoundsRect, hasTarget && _isAiming);
    if (!hasTarget) return;
    ShowReach();

    Rect rect = AddPaddingToRect(_currentTarget->Ship()->CalculateScreenRect(), _activeTargetRectPaddingRatio);
    SetScreenRect(*_activeTargetRect, rect);
    // A zero vector means that there is no predicted point, and the rectangle then stays around
    // the vessel alone.
    if (Vec3 hit = _aimPredictionMarker ? _player->AimingHelper()->PredictHitPoint() : Vec3(); hit != Vec3()) {
        Vec3 point = CameraControl::Instance->Camera->WorldToScreen(hit);
        // The camera counts y from the bottom, rectangles from the top: 300 becomes 780 on a
        // screen 1080 high.
        rect = GrownTo(rect, {point.x, engine::Screen::Size().y - point.y});
        if (_activeTargetAimingRect) SetScreenRect(*_activeTargetAimingRect, rect);
    }
    if (_isAiming) rect = AddPaddingToRect(rect, _rectPaddingRatio);
    if (_activeTargetBoundsRect) SetScreenRect(*_activeTargetBoundsRect, rect);
}
