/*
 * Runs one bar in three strands that share its fields. OnFrame follows the hull's health,
 * refreshes distance, words and wanted opacity, and fades towards that opacity; UpdateScreen,
 * called by the camera's late event, projects the vessel's position and moves the view; TakeRoom
 * settles which bars may stand where. TakeRoom works from the anchor that UpdateScreen stored and
 * from the flags that Refresh set, and hands back a wanted lift and a crowded-out flag. Requests
 * from outside only set flags, which take effect at the next refresh.
 */
#include "game/battle/vessels/bars/HealthBar.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/sound/Sound.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/canvas/CanvasScaler.h"
#include "engine/ui/widgets/ShaderValue.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/hud/frame/KeepClear.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/level/ZYV_Scene.h"
#include "game/battle/modes/missions/MissionGameMode.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/bars/HealthBarView.h"
#include "game/battle/vessels/bars/HealthbarRoot.h"
#include "game/core/Utilities.h"
#include "game/services/texts/ILocalization.h"

namespace Keldrath {
DATA(OnHit, FIELD(fadeSpeed), FIELD(onHitAlpha), FIELD(duration))
}
DATA(AlphaSettings, FIELD(defaultAlpha), FIELD(defaultFadeSpeed), FIELD(fullAplpha), FIELD(fullFadeSpeed),
     FIELD(nullAlpha), FIELD(nullFadeSpeed), FIELD(onHit))
COMPONENT(HealthBar, FIELD(_healthBarPrefab), FIELD(_yOffset), FIELD(_showDistance), FIELD(_alphaSettings))

// ---- life

void HealthBar::OnCreated() {
    _ship = Find<ShipBase>();
    // In this type of scene there is no bar at all, so OnDestroyed can come without OnStarted
    // having run.
    if (ZYV_Scene::instance && ZYV_Scene::instance->Scene == ZYV_SceneType::BASE) Destroy();
}

void HealthBar::OnEnabled() {
    // After a suspension the subscription is still there; a second one would move the bar twice a
    // frame.
    if (!std::exchange(_isSuspended, false))
        CameraTargetingControl::OnCameraTargetingLateUpdate.Subscribe(this, &HealthBar::UpdateScreen);
    _showHealthbar = false;
    _showTime.Stop();
}

void HealthBar::OnDisabled() {
    // Suspended, the view keeps its opacity, and UpdateScreen goes on placing it.
    if (_isSuspended) return;
    _canvasAlpha = 0;
    // There is no canvas group yet when the bar is disabled before it has started.
    if (_canvasGroup) _canvasGroup->SetAlpha(0);
    CameraTargetingControl::OnCameraTargetingLateUpdate.Unsubscribe(this);
}

void HealthBar::OnDestroyed() { RemoveHealthBar(); }

void HealthBar::OnStarted() {
    if (!fireable) return SetEnabled(false); // a boat on show, which nobody steers
    _cam = Utilities::GetCamera();
    _healthbarRoot = UIPanelsBehaviour::Instance->Canvas()->Find<HealthbarRoot>(engine::Down, engine::AlsoInactive);
    Ref<engine::Object> view = _healthBarPrefab->Copy();
    HealthbarInstance = view->Find<engine::UiTransform>();
    _healthBarView = view->Find<HealthBarView>();
    _interpolator = view->Find<engine::ShaderValue>(engine::Down);
    _canvasGroup = view->Find<engine::CanvasGroup>();
    _canvasGroup->SetAlpha(0);
    _healthbarRoot->AddHealthBar(this);

    const Ref<PlayerController>&owner = _ship->playerController, &viewer = PlayerController::GlobalPlayer;
    bool boss = Utilities::GetRoundType() == RoundType::SP_BOSSFIGHT &&
                owner->ViewId() == MissionGameMode::GetSpecialShipPhotonViewId();
    _healthBarView->Init(_ship->DisplayName(), viewer && viewer->GetTeam() == owner->GetTeam(), boss);
    // A colour that was set before the view existed has waited in _color until now.
    _healthBarView->SetColor(_color);
    _healthBarView->UpdateIsInDistance(_isInDistance);
    _isInitialized = true;
}

void HealthBar::RemoveHealthBar() {
    _forceHealthBar = _showHealthbar = false;
    if (_healthbarRoot) _healthbarRoot->RemoveHealthBar(this);
}

// ---- requests

void HealthBar::SetVisible(bool show, float showTime) {
    if (!_ship || _ship->IsDead()) return;
    // Otherwise the countdown of an earlier request would cut this one short.
    _showTime.Stop();
    const Ref<PlayerController>& owner = _ship->playerController;
    // The news is told only on the change from hidden to shown, not when a request is renewed.
    if (show && !_showHealthbar && owner && owner->IsAllyForLocalPlayer() == false) TellOfEnemy();
    _showHealthbar = show;
    if (show && showTime > 0 && Owner().IsActiveInHierarchy()) _showTime = StartRoutine(HideAfter(showTime));
}

// Several that come into sight together are one piece of news.
void HealthBar::TellOfEnemy() {
    static float lastTold = -1;
    const float now = engine::Time::Game;
    // Shared by all bars. Told at 10.0, an enemy at 10.4 is passed over and one at 11.0 is told
    // again; those passed over don't extend the second. The first test lets the sound play when
    // the game's clock has gone back.
    if (now >= lastTold && now - lastTold < 1) return;
    lastTold = now;
    engine::Sound::Play("enemy_spotted");
}

engine::Routine HealthBar::HideAfter(float seconds) {
    co_await engine::Seconds(seconds);
    _showHealthbar = false;
}

float HealthBar::GetCurrentHealth() const { return fireable ? static_cast<float>(fireable->Health()) : 0; }

void HealthBar::SetColor(Colour colour) {
    _color = colour;
    if (_healthBarView) _healthBarView->SetColor(colour);
}

void HealthBar::SetNoiseStatus(int alarmLevel, float noiseValue) {
    if (_healthBarView) _healthBarView->SetNoiseStatus(alarmLevel, noiseValue);
}

void HealthBar::SetPlayerStatusActive(StatusType status, bool isActive) {
    if (_healthBarView) _healthBarView->SetPlayerStatusActive(status, isActive, _shipIsDown);
}

// ---- each frame

void HealthBar::OnFrame() {
    const Ref<PlayerController>&owner = _ship->playerController, &viewer = PlayerController::GlobalPlayer;
    if (!HealthbarInstance || !owner || !viewer) return;
    // Comes before the player's own boat is sorted out, so that its death and return are followed
    // too.
    FollowHull();
    if (owner == viewer) return _canvasGroup->SetAlpha(0);
    // Bots are refreshed only when their behaviour is due. Fade stands outside this choice, so
    // that their opacity still changes smoothly in every frame.
    if (_shipIsDown)
        ShowDown();
    else if (!owner->IsBot() || owner->CurrentBotBehaviour()->ShouldUpdate())
        Refresh(*owner, *viewer);
    Fade();
}

void HealthBar::FollowHull() {
    _shipIsDown = fireable->Health() <= 0;
    // The flag is cleared only once the hull has health again, so the lines below run a single
    // time, in the first frame after a return.
    if (_shipIsDown || !std::exchange(_deathStarted, false)) return;
    _forceHealthBar = false;
    SetVisible(false, 0);
    _healthBarView->UpdateIsInDistance(_isInDistance);
}

void HealthBar::ShowDown() {
    if (std::exchange(_deathStarted, true)) return;
    // Set directly, because SetVisible ignores requests for a dead ship.
    _forceHealthBar = _showHealthbar = false;
    _canvasAlpha = 0;
    _showTime.Stop();
    _healthBarView->SetHealthBarToZero();
    _healthBarView->DisableFarAndClose();
}

void HealthBar::Refresh(PlayerController& owner, PlayerController& viewer) {
    bool isMate = owner.GetTeam() == viewer.GetTeam();
    // Allies are asked for anew at each refresh, which also ends any countdown. Once the viewer
    // has no lives left, enemies' bars that are hidden come up as well.
    if (isMate || (!_showHealthbar && viewer.LivesCount() < 1)) {
        SetVisible(true, 0);
        _forceHealthBar = true;
    }
    DistanceToCamera = Distance(Place().Position(), viewer.Place().Position());
    ShowDistance(owner, viewer);
    _healthBarView->SetHealthInfo(owner.GetNickName());
    _isOfTarget = viewer.GetTargetingHud()->CurrentTarget().TryGet() == &owner;
    // The target is never hidden, and the costlier search among the hulls is spared for it.
    _isHidden = !_isOfTarget && IsBehindAHull();
    // In a crowd the words would hide the boats: only enemies in the sights, those close by and far pins have any.
    _hasWords = (_forceHealthBar && !isMate) || DistanceToCamera < _showDistance / 3 || !InDistance();
    _healthBarView->SetHighlight(owner.isHighlighted);
    // The highest health seen so far counts as full, so the current value never exceeds it.
    _defaultHealth = std::max(_defaultHealth, GetCurrentHealth());
    ChooseOpacity();
    if (std::exchange(_isInDistance, InDistance()) != _isInDistance) _healthBarView->UpdateIsInDistance(_isInDistance);
}

// Labels show a unit as two metres. Yellow says that the enemy is beyond the torpedoes' reach.
void HealthBar::ShowDistance(PlayerController& owner, PlayerController& viewer) {
    if (owner.IsAllyForLocalPlayer() == false && viewer.Ship()) {
        bool beyond = DistanceToCamera > viewer.Ship()->MainWeaponRange();
        _healthBarView->SetDistanceColor(beyond ? Colour::Hex(0xFFEB04) : Colour());
    }
    float metres = DistanceToCamera * 2;
    bool inKilometres = metres > 1000;
    // Kilometres are kept in tenths and cut off, not rounded: 620 units are 1240 metres, figure
    // 12, shown as 1 and 2. Exactly 1000 metres still reads as metres.
    int figure = inKilometres ? static_cast<int>(metres / 100) : engine::RoundToInt(metres);
    // Spares the lookup and formatting while the figure stays the same.
    if (std::exchange(_prevDist, figure) == figure) return;
    Service<ILocalization> texts;
    _healthBarView->SetDistanceText(
        inKilometres ? texts->Format("distance_km", {Format("{}", figure / 10), Format("{}", figure % 10)})
                     : texts->Format("distance_m", {Format("{}", figure)}));
}

// Wholly, from bow to stern: its bar would seem to be that other boat's. The player's own hides nobody, and neither
// does one right before the camera, which thins out.
bool HealthBar::IsBehindAHull() const {
    constexpr float FarAhead = 1000, SeeThroughWithin = 50;
    Vec3 eye = _cam->Place().Position(), here = Place().Position(), bow = Place().Forward() * FarAhead;
    // The collider's points closest to places far ahead and far astern are its two ends, whatever
    // its length.
    const std::array<Vec3, 3> hull{here, _ship->optimizeCollider->Closest(here + bow),
                                   _ship->optimizeCollider->Closest(here - bow)};
    return PlayerController::PlayerList.Any([&](const Ref<PlayerController>& other) {
        if (!other->IsSpawned() || other->IsDead() || other->IsGlobalPlayer() || other->Ship() == _ship) return false;
        // One and the same boat must cover all three points; two that cover half each don't hide
        // the bar.
        return std::ranges::all_of(hull, [&](Vec3 point) {
            Vec3 way = point - eye;
            // The ray ends at the point itself, so hulls behind it don't count. A hit 40 from the
            // camera is ignored, one at 60 counts.
            auto hit = other->Ship()->optimizeCollider->Ray(eye, way.Normalized(), way.Length());
            return hit && hit->distance > SeeThroughWithin;
        });
    });
}

void HealthBar::ChooseOpacity() {
    constexpr float FaintestAt = 3000;
    // Here _canvasAlpha is still the last refresh's value. The first refresh after a request finds
    // 0 and clears _animated, the second finds more than 0 and plays, and later ones do nothing
    // until the bar has been hidden.
    if (_showHealthbar && _canvasAlpha > 0 && !_animated && _interpolator) _interpolator->Play();
    if (_showHealthbar) _animated = _canvasAlpha > 0;
    // Straight ahead of the viewer it is 1, at 1500 it is 0.6.
    _canvasAlpha = _showHealthbar ? engine::Lerp(1, 0.2f, DistanceToCamera / FaintestAt) : 0;
}

void HealthBar::Fade() {
    // With a speed of 0.1 and 60 frames a second this is 0.05 a frame, so a full fade takes 20
    // frames.
    float most = _alphaSettings.defaultFadeSpeed * engine::Time::Delta * 30;
    // Crowding out leaves _canvasAlpha alone; at 0 TakeRoom would return early and the bar could
    // not win its place back.
    _canvasGroup->SetAlpha(engine::MoveTowards(_canvasGroup->Alpha(), _isCrowdedOut ? 0 : _canvasAlpha, most));
}

// ---- on the screen

static Rect TargetsFrame() {
    const Ref<PlayerController>& viewer = PlayerController::GlobalPlayer;
    return viewer ? viewer->GetTargetingHud()->Frame() : Rect();
}

static float TopOfFrame(Rect room) {
    room.y = TargetsFrame().Max().y;
    // The 0 loses against the resting height in the caller's maximum, so the bar isn't raised onto
    // controls.
    return KeepClear::Covers(room) ? 0 : room.y;
}

void HealthBar::TakeRoom(std::vector<Rect>& taken) {
    // The bars must pass the same list along one after another: whoever comes earlier keeps its
    // place, and later ones give way.
    if (_canvasAlpha == 0) return;
    _isCrowdedOut = _isHidden;
    if (_isHidden) return;
    auto firstOver = [&](Rect room) { return std::ranges::find_if(taken, [&](Rect r) { return r.Overlaps(room); }); };
    // The larger room is tried first, at the resting place and not at the lifted one; the words go
    // if anything is in the way there.
    Rect withWords = _healthBarView->Room(_anchor, true);
    bool isCrossed = !_isOfTarget && TargetsFrame().Overlaps(withWords); // the frame's lines would cross out the words
    bool labelled = _hasWords && !isCrossed && firstOver(withWords) == taken.end();
    _healthBarView->SetLabelled(labelled);

    Rect room = _healthBarView->Room(_anchor, labelled);
    float rest = room.y;
    if (_isOfTarget) room.y = std::max(rest, TopOfFrame(room));
    int below = 0;
    // A room at 100 that meets a place reaching up to 115 moves to 115. If it then meets another,
    // reaching to 140, below becomes 2 and the bar gives up.
    for (auto other = firstOver(room); other != taken.end(); other = firstOver(room), below++) room.y = other->Max().y;
    _isCrowdedOut = below > 1 || KeepClear::Covers(room);
    // A bar that gives up claims no room and keeps its old lift, so it fades where it stands.
    if (_isCrowdedOut) return;
    // Only the difference is kept, since the anchor moves on with the boat.
    _wantedLift = room.y - rest;
    taken.push_back(room);
}

void HealthBar::UpdateScreen() {
    constexpr float LiftSpeed = 300;
    if (!HealthbarInstance || !_cam) return;
    Vec3 point;
    WorldToScreenPointProjected(point, *_cam, Place().Position());
    float unit = engine::CanvasScaler::PixelsAUnit();
    // Kept in units, not pixels: at 2 pixels a unit, a point at height 600 with an offset of 40
    // gives 340, and is set at 680.
    _anchor = point.XY() / unit + Vec2(0, _yOffset);
    // Glides instead of jumping when the neighbours change: at 60 frames a second, 5 units a
    // frame.
    _lift = engine::MoveTowards(_lift, _wantedLift, LiftSpeed * engine::Time::Delta);
    HealthbarInstance->SetPosition((_anchor + Vec2(0, _lift)) * unit);
    // Done here so that the health of bots stays current between their refreshes.
    _healthBarView->UpdateHealth(GetCurrentHealth(), _defaultHealth);
}

bool HealthBar::WorldToScreenPointProjected(Vec3& screenPosition, const engine::Camera& camera, Vec3 worldPosition) {
    constexpr float LeastDepth = 0.01f; // in the camera's own plane nothing can be projected
    Vec3 forward = camera.Place().Forward();
    float depth = Dot(forward, worldPosition - camera.Place().Position());
    // A depth of -5 becomes 0.05 and one of -0.5 becomes 0.01; the sideways offset stays. Points
    // at the least depth or beyond aren't moved.
    if (depth < LeastDepth) worldPosition += forward * (std::max(-0.01f * depth, LeastDepth) - depth);
    screenPosition = camera.WorldToScreen(worldPosition);
    // Judged by the depth before the shift.
    return depth <= 0;
}

Vec3 HealthBar::ScreenPointEdgeClamp(Vec2 screenPosition, float distanceFromCenter, float& angle) {
    Vec2 screen = engine::Screen::Size(), way = (screenPosition - screen / 2).Normalized();
    // With x first, straight up is 0, right is 90 and left is -90.
    angle = std::atan2(way.x, way.y) * Degrees;
    const Ref<PlayerController>& viewer = PlayerController::GlobalPlayer;
    // In aim mode a distance of 200 becomes 290.
    if (viewer && viewer->IsAimMode()) distanceFromCenter *= 1.45f;
    return screen / 2 + way * (distanceFromCenter * engine::CanvasScaler::PixelsAUnit());
}
