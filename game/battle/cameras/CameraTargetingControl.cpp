/*
 * Steers and places an orbit camera around the followed vessel. Look input, aim assistance, timed
 * looks and the autopilot's help all write one wanted yaw and pitch, _targetRotationEuler, and
 * Rotate alone applies it each frame. Rotate then sets the arm's length, lowers the pivot under
 * obstacles, and hangs the orbit node behind it. AttachCamera has to supply the vessel and its
 * pivot first; until then the view only turns. The event at the end of OnLateFrame comes after all
 * of this, so listeners see the finished view.
 */
#include "game/battle/cameras/CameraTargetingControl.h"

#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/cameras/CameraFovControl.h"
#include "game/battle/cameras/Glide.h"
#include "game/battle/cameras/PlayerCamera.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/controls/InputHandler.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/targeting/Targetable.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/EventManager.h"
#include "game/core/Tag.h"
#include "game/core/Utilities.h"
#include "game/core/switches/UiBotController.h"

using engine::Time;

static constexpr float ArmGlideRate = 20;

// Without water there is no surface to stay below.
static float SurfaceHeight() {
    static const engine::ShaderName seaLevel("_SeaLevel");
    const engine::ShaderValues& globals = engine::Shader::Globals();
    return globals.Has(seaLevel) ? globals.Get<float>(seaLevel) : engine::Physics::Far;
}

void CameraTargetingControl::OnCreated() {
    // An Instance that is already set stays.
    if (!Instance) Instance = this;
    _cameraFovControl = Find<::CameraFovControl>();
    Reset(0);
}

void CameraTargetingControl::Reset(float yaw) {
    _targetRotationEuler = {yaw, 0};
    SetRotation(_targetRotationEuler, true);
}

void CameraTargetingControl::AttachCamera(const Ref<ShipBase>& ship) {
    const PlayerController& player = *ship->playerController;
    if (!_input) _input = TagRegistry::GetObjectByTag<InputHandler>("HudInput");
    // The old vessel is released before the new one is marked, so attaching the same vessel again
    // leaves it followed.
    if (currShip) currShip->SetFollowed(false);
    currShip = ship;
    currShip->SetFollowed(true);
    _playerShipHud = player.GetHud();
    _playerTargetableSearcher = player.TargetableSearcher();
    PlayerRigidbody = player.Rigidbody();

    const CameraSettings* chosen = ship->CameraSettingsPresets.Find(ControlsUtilities::CamPresetId());
    CameraSettings preset = chosen ? *chosen : ship->CameraSettingsPresets.At(CamPresetId::A);
    DistanceMin = preset.CameraDistanceClamp.x;
    DistanceMax = preset.CameraDistanceClamp.y;
    distance = preset.CameraDistance;

    // The pivot that is left behind goes back to its open-water height, as DuckUnderObstacles may
    // have lowered it. This needs the old _baseTargetDistance, which is overwritten below.
    if (Target) Target->SetLocalPosition({0, _baseTargetDistance, 0});
    Target = player.Find<PlayerCamera>()->CameraCenterPoint;
    Target->SetLocalPosition({0, preset.CameraCenterY, 0});
    // Measured only after the preset has placed the pivot, because this height is the most that
    // DuckUnderObstacles will allow.
    _targetDistance = _baseTargetDistance = Distance(ship->Place().Position(), Target->Position());
}

void CameraTargetingControl::OnLateFrame() {
    if (_active) {
        UpdateTarget();
        Rotate();
    }
    OnCameraTargetingLateUpdate();
}

// ---- looking

bool CameraTargetingControl::IsAiming() const { return _input && _input->IsAimingActive(); }

Vec2 CameraTargetingControl::LookInput() const {
    if (!IsAiming() || CameraLocked) return {};
    Vec2 input = _input->Aiming();
    if (ControlsUtilities::Acceleration() && Time::RealDelta > 0) {
        // The motion is scaled to a tuned frame, so equal hand speed gets equal gain at any frame
        // rate. With Acceleration 10, a length of 5 in 1/60 s counts as 10, gives speed 1 and
        // doubles the input.
        float speed = input.Length() * (TunedFrame / Time::RealDelta) / Acceleration;
        input *= speed * speed + 1;
    }
    // At a zoom of 3 the view turns a third as far, which keeps aiming equally fine on the screen.
    return input / _cameraFovControl->GetZoomRatio();
}

void CameraTargetingControl::UpdateTarget() {
    static const String rotated = "CamRotated";
    // A running timed look owns the wanted angles, so the player's input is dropped until it ends.
    if (!_look.Done() && !CameraLocked) return;
    Vec2 turn = LookInput();
    _cameraAimingDeltaAngle = turn.Length();
    // Noted before the assistance is added: only the player's own motion may hold back
    // LookForTheAutopilot.
    if (turn != Vec2()) _lookedAround = Time::Game;
    turn += AimAssistance();
    if (engine::Same(turn, Vec2())) return;

    EventManager::TriggerEvent(rotated);
    // A locked camera starts from the vessel's bow instead of the old view, and the turn is added
    // to that.
    if (CameraLocked && currShip) _targetRotationEuler = CalculateLookRotation(currShip->Place().ToWorld({0, 0, 5000}));
    _targetRotationEuler = {_targetRotationEuler.x + turn.x,
                            std::clamp(_targetRotationEuler.y - turn.y, CameraRotationMin.x, CameraRotationMin.y)};
}

Vec2 CameraTargetingControl::AimAssistance() {
    // The view shows the player's last motion only in the frame after it. That one still counts as aiming, or the
    // assistance would take the motion back.
    _playerAims = std::exchange(_aimedLastFrame, IsAiming()) || IsAiming();
    Ref<UIPlayerTargetingHud> targeting = _playerShipHud ? _playerShipHud->GetGuidedWeaponTargetingHud() : nullptr;
    // Tracking can begin only while the player aims, but once begun it lasts without aiming for as
    // long as the view stays on the target's rectangle.
    _isLookingAtTargetRect = targeting && (_playerAims || _isLookingAtTargetRect) && targeting->IsLookingAtTargetRect();
    if (!ControlsUtilities::AutoAim() || _isInSpectatorMode || !_isLookingAtTargetRect) return {};
    Vec2 pitchAndYaw = CalculateDeltaAnglesToTarget();
    // Swaps pitch and yaw into the order of a turn. The pitch is negated because UpdateTarget
    // subtracts it: (2, -3) becomes (-3, -2), which changes yaw by -3 and pitch by +2.
    return {pitchAndYaw.y, -pitchAndYaw.x};
}

Ref<Targetable> CameraTargetingControl::SearchersTarget() const {
    bool hasOne = _playerTargetableSearcher && _playerTargetableSearcher->CurrentTarget;
    return hasOne ? _playerTargetableSearcher->CurrentTarget->Target : nullptr;
}

Vec2 CameraTargetingControl::CalculateDeltaAnglesToTarget() {
    Ref<Targetable> before = std::exchange(_lastTargetable, SearchersTarget());
    _isTrackingTarget = !!_lastTargetable;
    if (!_isTrackingTarget) return {};
    const engine::Transform& eye = Utilities::GetCamera()->Place();
    Vec3 angles = CalculateDirectionAngleDelta(eye.Forward(), _lastTargetable->Place().Position() - eye.Position());
    // While the player aims, or when the target changes, the present offset becomes the one to
    // keep, and the result is zero. Later only the drift is returned: a target left at yaw 4 that
    // is now at 7 gives 3, and turning by 3 brings it back to 4. It relies on _playerAims, which
    // AimAssistance sets just before.
    if (_playerAims || _lastTargetable != before) _initialAnglesToTarget = angles;
    return CalculateEulerAnglesDelta(_initialAnglesToTarget, angles).XY();
}

Vec3 CameraTargetingControl::CalculateDirectionAngleDelta(Vec3 from, Vec3 to) {
    return CalculateEulerAnglesDelta(engine::LookRotation(from).ToEuler(), engine::LookRotation(to).ToEuler());
}

Vec3 CameraTargetingControl::CalculateEulerAnglesDelta(Vec3 from, Vec3 to) {
    // Each axis takes the short way round, so 350 to 10 is 20 and not -340.
    return {engine::DeltaAngle(from.x, to.x), engine::DeltaAngle(from.y, to.y), engine::DeltaAngle(from.z, to.z)};
}

Vec2 CameraTargetingControl::CalculateLookRotation(Vec3 lookPos) const {
    Vec3 angles = engine::LookRotation(lookPos - MainNode->Position()).ToEuler();
    // The pitch is brought to a signed angle before the clamp. An Euler pitch of 350 means -10;
    // clamped as it is, it would become 80.
    return {angles.y, std::clamp(engine::DeltaAngle(0, angles.x), CameraRotationMin.x, CameraRotationMin.y)};
}

void CameraTargetingControl::SetRotation(Vec2 azimuthElevation, bool instantly) {
    constexpr float DegreesPerSecond = 100;
    Quat goal = Quat::Euler(azimuthElevation.y, azimuthElevation.x, 0);
    MainNode->SetRotation(
        instantly ? goal : engine::RotateTowards(MainNode->Rotation(), goal, DegreesPerSecond * Time::Delta));
}

void CameraTargetingControl::LookAt(const Ref<engine::Transform>& target) {
    _look.Stop();
    // The earlier look is stopped so that two routines never write the angles in turn. The
    // exchange uses up the time that was set, so SetLookTime has to come before LookAt and serves
    // one look.
    _look = StartRoutine(TimedLooking(target, std::exchange(lookTime, DefaultLookTime)));
}

engine::Routine CameraTargetingControl::TimedLooking(Ref<engine::Transform> target, float seconds) {
    // The angles are worked out anew each frame to follow a moving target, and the look ends early
    // if the target is gone.
    for (float passed = 0; passed < seconds && target; passed += Time::Delta) {
        _targetRotationEuler = CalculateLookRotation(target->Position());
        co_await engine::EndOfFrame();
    }
}

// The autopilot steers, the player fires, and must see at whom: a view that is left alone turns to the enemy.
void CameraTargetingControl::LookForTheAutopilot() {
    constexpr float Rest = 1, DegreesPerSecond = 70;
    if (_isInSpectatorMode || !currShip || CameraLocked || Time::Game - _lookedAround < Rest) return;
    Ref<ShipBase> enemy = currShip->playerController->CurrentBotBehaviour()->EnemyForThePlayer();
    if (!enemy) return;
    Vec2 goal = CalculateLookRotation(enemy->Place().Position());
    // Yaw wraps, so it takes the short way round; pitch stays within its limits and a plain
    // difference will do.
    Vec2 way(engine::DeltaAngle(_targetRotationEuler.x, goal.x), goal.y - _targetRotationEuler.y);
    _targetRotationEuler += engine::MoveTowards({}, way, DegreesPerSecond * Time::Delta);
}

// ---- placing

void CameraTargetingControl::Rotate() {
    LookForTheAutopilot();
    // Written last, so a visible target overrides the look input, a timed look and the autopilot's
    // turn.
    if (UiBotController::EnableAiControlForPlayer && currShip)
        if (Ref<Targetable> target = SearchersTarget();
            target && currShip->playerController->CheckPlayerVisibility(target->Player()))
            _targetRotationEuler = CalculateLookRotation(target->Place().Position());
    // A timed look swings at a limited speed, while everything else is applied at once. The turn
    // comes before the placing, which reads the nodes' directions.
    SetRotation(_targetRotationEuler, _look.Done());
    if (!Target || !currShip) return;

    // The order matters: both steps below use the wanted length, and RoomForArm measures from the
    // pivot that DuckUnderObstacles has just moved.
    ChooseArmLength();
    if (DetectCollision) DuckUnderObstacles();
    // The room can shrink to nothing when the pivot is close under the surface, so the arm keeps
    // at least 1.
    float room = std::max(DetectCollision ? RoomForArm() : distance, 1.f);
    // An obstacle pulls the camera in at once, so that it does not spend frames inside rock. With
    // both lengths at 10, a room of 4 gives 4 immediately. Growing back, or a shorter arm chosen
    // by the wheel, glides.
    _distance = TeleporOnHit && room < std::min(distance, _distance) ? room : Glide(_distance, room, ArmGlideRate);
    Place().SetPosition(Target->Position());
    OrbitNode->SetLocalPosition({0, 0, -_distance});
}

// The wheel chooses it within the preset's limits, and speed draws it out.
void CameraTargetingControl::ChooseArmLength() {
    constexpr float UnitsPerWheelTurn = 5, StretchAtTopSpeed = 0.3f;
    distance =
        std::clamp(distance - UnitsPerWheelTurn * engine::Input::Axis("Mouse ScrollWheel"), DistanceMin, DistanceMax);
    float topSpeed = GetFinalVelocityFromAcceleration(currShip->MaxSpeed(), PlayerRigidbody->Drag());
    // Only level motion counts, not rising or sinking.
    float speed = (PlayerRigidbody->Velocity() * Vec3(1, 0, 1)).Length();
    if (topSpeed > 1e-3f) distance *= 1 + StretchAtTopSpeed * speed / topSpeed;
}

void CameraTargetingControl::DuckUnderObstacles() {
    constexpr float LowestUnderSurface = 0.85f; // of its height: below, the hull would cover the crosshair
    float radius = 1.5f * CollisionRadius;
    Vec3 from = currShip->Place().Position();
    // When the view looks down, the far end of the arm rises above the pivot by this much.
    float toSurface = SurfaceHeight() - from.y, armRise = std::max(0.f, -MainNode->Forward().y) * distance;
    // With a base height of 20, the surface 25 above and an arm rise of 10, the arm asks for 15,
    // the lower limit raises that to 17, and the pivot may use 17. The surface itself still wins
    // over the lower limit.
    float room = std::min(
        {_baseTargetDistance, toSurface, std::max(toSurface - armRise, LowestUnderSurface * _baseTargetDistance)});
    // Sweeps upwards from the vessel for a ceiling, such as a rock overhang, and keeps the pivot
    // below it.
    if (auto hit = engine::Physics::Sphere(from, radius, currShip->Place().Up(), _baseTargetDistance,
                                           _cameraCollisionLayerMask, engine::Triggers::Ignore))
        room = std::min(room, hit->point.y - from.y);
    // A vessel above the surface would give a negative height.
    room = std::max(room, 0.f);
    // The smaller of the two lets the pivot drop at once but rise gradually.
    _targetDistance = std::min(room, Glide(_targetDistance, room, ArmGlideRate));
    Target->SetLocalPosition({0, _targetDistance - radius, 0});
}

// As much of the wanted arm as stays out of rock and under water.
float CameraTargetingControl::RoomForArm() const {
    Vec3 from = Target->Position(), back = -OrbitNode->Forward();
    float room = distance;
    // back.y is the rise for each unit of arm. A pivot 12 below the surface with a radius of 2 and
    // a rise of 0.5 has room for (12 - 2) / 0.5 = 20. A level or falling arm never meets the
    // surface and is left out, which also avoids dividing by zero.
    if (back.y > 1e-3f) room = std::min(room, (SurfaceHeight() - CollisionRadius - from.y) / back.y);
    auto hit =
        engine::Physics::Sphere(from, CollisionRadius, back, room, _cameraCollisionLayerMask, engine::Triggers::Ignore);
    // A sweep passes through what it touches at its start, such as the whole seabed.
    if (!hit) hit = engine::Physics::Ray(from, back, room, _cameraCollisionLayerMask, engine::Triggers::Ignore);
    return hit ? hit->distance : room;
}

float CameraTargetingControl::GetFinalVelocity(float velocityChange, float drag) {
    // The speed at which one step's gain equals the loss to drag, when each step does v = (v +
    // change) * (1 - step * drag). With a step of 0.02, drag 1 and acceleration 10, the change is
    // 0.2 and the result 49 * 0.2 = 9.8; indeed (9.8 + 0.2) * 0.98 = 9.8. Drag so strong that the
    // product reaches 1 gives 0.
    return (1 / engine::Clamp01(Time::Step * drag) - 1) * velocityChange;
}

float CameraTargetingControl::GetFinalVelocityFromAcceleration(float acceleration, float drag) {
    return GetFinalVelocity(Time::Step * acceleration, drag);
}

COMPONENT(CameraTargetingControl, FIELD(MainNode), FIELD(OrbitNode), FIELD(CameraRotationMin), FIELD(Acceleration),
          FIELD(DetectCollision), FIELD(TeleporOnHit), FIELD(CollisionRadius), FIELD(_cameraCollisionLayerMask),
          HANDLER(SetLookTime), HANDLER(LookAt), HANDLER(Reset))
