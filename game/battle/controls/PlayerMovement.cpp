/*
 * Turns the helm and the throttle into forces on the vessel's body, and shows the result. On a
 * physics step the owner's copy first updates its measured velocity, then, while the vessel lives,
 * steers, propels and rights it. The frame step runs on copies too and only feeds hints, tilt and
 * the engine's effect. `OnShipLoaded` has to come first, since it supplies the mass and the drag
 * limits that the forces work with.
 */
#include "game/battle/controls/PlayerMovement.h"

#include "engine/maths/Maths.h"
#include "engine/maths/Smooth.h"
#include "engine/physics/Body.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/visuals/ShipEngine.h"

using engine::Time;

void PlayerMovement::OnCreated() {
    _playerInput = Find<PlayerInput>();
    _rigidbody = Find<engine::Body>();
    _view = Find<NetworkView>();
    // `Player()` also fills the cached `_player`, which the physics and frame steps use directly
    // without looking it up.
    Player()->OnPlayerSpawn.Subscribe(this, [this] { ShowHints(true); });
    Player()->OnPlayerDead.Subscribe(this, [this] { ShowHints(false); });
}

const Ref<PlayerController>& PlayerMovement::Player() const {
    if (!_player) _player = Find<PlayerController>();
    return _player;
}

void PlayerMovement::OnShipLoaded() {
    ShipBase& ship = *Player()->Ship();
    ship.SetShipColliders(true);
    // A vessel driven by another client follows the stream, so forces must not move its body here.
    // Bots and disconnected players keep a dynamic body.
    if (!_view->IsMine() && !_player->IsBot() && !_player->DisconnectedPlayer()) _rigidbody->SetKinematic(true);
    ShowHints(true);

    const S::ShipDef& def = *ship.ShipDef;
    _maxDrag = def.MaxDrag();
    _minDrag = def.MinDrag();
    _inertiaDrag = 1;
    _baseAngularDrag = def.BaseAngDrag();
    _rigidbody->SetMass(def.ShipMass());
    // Idle values to begin with: on the owner's copy `Steer` and `Propel` replace both drags on
    // every step.
    _rigidbody->SetDrag(def.BaseDrag() * def.IdleInertiaScale());
    _rigidbody->SetAngularDrag(_baseAngularDrag * def.IdleInertiaScale());
}

// ---- the throttle

void PlayerMovement::SetThrusterValue(float value, bool clampReverse) {
    // Stepping down from 0.5 gives 0, then -0.5, and stays there; with `clampReverse` it stops at
    // 0. Under a boost the value asked for is ignored.
    _currentThruster = _movementSpeedMultiplier > 1 ? 1 : std::clamp(value, clampReverse ? 0 : -ThrottleStep, 1.f);
}

void PlayerMovement::SetBoost(float multiplier) {
    // Stored first, because `SetThrusterValue` reads it. Going back to a multiplier of 1 also
    // leaves the throttle at full.
    _movementSpeedMultiplier = multiplier;
    SetThrusterValue(1);
}

int PlayerMovement::GetCurrentTransmissionIndex() const {
    // Adds up the thresholds passed: -0.5 gives 0, 0 gives 1, 0.5 gives 2 and 1 gives 3. The
    // limits lie just under the steps, so rounding cannot lose a gear.
    return (_currentThruster >= 0) + (_currentThruster >= 0.49f) + (_currentThruster >= 0.99f);
}

float PlayerMovement::GetMovementCoef() {
    bool steers = _playerInput->GetMovementUp() != 0 || _playerInput->GetMovementStrafe() != 0;
    // A copy does not know the throttle: it keeps what the owner sent.
    if (_view->IsMine()) BoatMovementCoef = std::max(std::abs(_currentThruster), steers ? 0.5f : 0);
    return BoatMovementCoef;
}

void PlayerMovement::ResetMovement() {
    // Written directly, so this stops the throttle even under a boost, where `SetThrusterValue(0)`
    // would give 1.
    _currentThruster = 0;
    if (_rooms->IsOffline() && Player()->IsGlobalPlayer()) {
        _rigidbody->SetVelocity(_rigidbody->Velocity() / 2);
        _rigidbody->SetAngularVelocity(_rigidbody->AngularVelocity() / 2);
    }
    _rigidbody->SetUseGravity(false);
}

void PlayerMovement::OnCollision() {
    if (ControlsUtilities::CollisionSettings() && Player()->IsGlobalPlayer()) ResetMovement();
}

void PlayerMovement::SetShipIsMoving(bool moving) {
    // Only a change gets past this. The factor then scales the drag that `Propel` sets.
    if (std::exchange(_shipIsMoving, moving) == moving) return;
    _inertiaDrag = moving ? 1 : Player()->Ship()->ShipDef->IdleInertiaScale();
}

// ---- speeds

void PlayerMovement::SetVelocity(float x, float y, float z) { _rigidbody->SetVelocity({x, y, z}); }
Vec3 PlayerMovement::GetAngularVelocity() const { return _rigidbody->AngularVelocity(); }
// The divisor is the estimate `Propel` made when the vessel last rose or dived, so it holds while
// the helm is level.
float PlayerMovement::GetNormalizedDescendSpeed() const { return _rigidbody->Velocity().y / _maxDescendSpeed; }

float PlayerMovement::GetSpeed() const {
    if (!Player()->Ship()) return 0;
    Vec3 velocity = _rigidbody->Velocity();
    // Three units a second ahead give 30, the same astern -30; a purely sideways drift counts as
    // positive.
    return velocity.Length() * (Dot(Place().Forward(), velocity) < 0 ? -10.f : 10.f);
}

// ---- forces

void PlayerMovement::OnPhysicsStep() {
    const Ref<ShipBase>& ship = _player->Ship();
    if (!ship || !_view->IsMine()) return;
    Vec3 position = Place().Position(), moved = position - std::exchange(_previousPosition, position);
    // The measured velocity may change by only so much a step, so a sudden jump in position shows
    // gradually: with a maximum speed of 20 and a step of 0.02, by 0.4 at most.
    _approximateVelocity =
        engine::MoveTowards(_approximateVelocity, moved / Time::Step, ship->MaxHorizontalSpeed * Time::Step);
    if (ship->IsDead()) return;
    Steer(*ship);
    Propel(*ship);
    RightItself(*ship);
    float angularSpeed = AngularSpeed();
    AngularSpeedDelta = angularSpeed - std::exchange(_previousAngularSpeed, angularSpeed);
}

void PlayerMovement::Steer(const ShipBase& ship) {
    constexpr float RudderCentredDrag = 6.5f; // a turn ends soon after the helm is let go
    float strafe = _playerInput->GetMovementStrafe(), yawRate = _rigidbody->AngularVelocity().y;
    // The low drag holds only while the hull already turns the way the helm points. A centred
    // helm, a counter-turn and a start from rest all get 6.5 times as much.
    _rigidbody->SetAngularDrag(_baseAngularDrag * ship.ShipDef->IdleInertiaScale() *
                               (strafe * yawRate > 0 ? 1 : RudderCentredDrag));
    _currTorque = yawRate * 10;

    // Pitch grows with the throttle: twice as strong at 1, unchanged at 0, about 0.71 at -0.5.
    // With the engines off the factor is 1, so the helm still turns the hull.
    float pitch = -ship.ShipDef->MaxTorqueX() * _playerInput->GetMovementUp() * std::exp2(_currentThruster * Engines());
    // The screw itself turns the hull a little.
    float yaw = ship.GetRotationSpeedMax() * _tutorialOrientSpeed * strafe * ship.Stats().TurnSpeed + _currentThruster;
    _rigidbody->AddTorque({pitch, yaw, 0}, engine::Continuous, engine::Local);
}

void PlayerMovement::Propel(const ShipBase& ship) {
    // Zero with the engines off, which removes both thrust and lift. A buff of 0.25 gives 1.25.
    float power = Engines() * (1 + _player->ModuleBuff()->UltimateSpeedMultipler);
    float thrust = ship.MaxHorizontalSpeed * _currentThruster * _movementSpeedMultiplier * power;
    float lift = ship.MaxVerticalSpeed * _playerInput->GetMovementUp() * power;
    // Thrust follows the nose, but lift is vertical in the world however the hull is pitched.
    _rigidbody->AddForce(Place().Forward() * thrust + Vec3::Up() * lift);

    float alongNose = Dot(_rigidbody->Velocity().Normalized(), Place().Forward());
    // Squaring makes ahead and astern alike. With limits 1 and 3, motion along the nose gets 3,
    // motion straight sideways 1, and motion 60 degrees off the nose 1 + 0.25 * 2 = 1.5.
    float drag = _inertiaDrag * (_minDrag + alongNose * alongNose * (_maxDrag - _minDrag));
    _rigidbody->SetDrag(drag);
    // The speed at which drag cancels the lift in stepwise simulation: lift 100, drag 2, step 0.02
    // and mass 10 give 100 * 0.48 / 10 = 4.8. Without lift the old value stays, so the divisor
    // never becomes zero here.
    if (lift != 0 && drag > 0) _maxDescendSpeed = std::abs(lift) * (1 / drag - Time::Step) / _rigidbody->Mass();
}

// Turns the mast upright from where it is about to be, which damps the swing.
void PlayerMovement::RightItself(const ShipBase& ship) {
    float speed = ship.ShipDef->MovementStabilizeSpeed();
    // Zero switches righting off, and the angle below divides by it.
    if (speed == 0) return;
    Vec3 spin = _rigidbody->AngularVelocity();
    Vec3 mast = Quat::About(spin, spin.Length() * Degrees * ship.ShipDef->MovementStability() / speed) * Place().Up();
    // The cross product vanishes for an upright mast and grows with the sine of the lean: 30
    // degrees at speed 2 give 0.5 * 4 = 2.
    _rigidbody->AddTorque(Cross(mast, Vec3::Up()) * (speed * speed * Engines()));
}

// ---- what is seen of it

void PlayerMovement::OnFrame() {
    // Time piles up over frames that are skipped below, so smoothing gets the whole span: an
    // update every third frame of 0.02 receives 0.06.
    _sinceUpdate += Time::Delta;
    const Ref<ShipBase>& ship = _player->Ship();
    if (!ship || !_player->CurrentBotBehaviour()->ShouldUpdate()) return;
    float seconds = std::exchange(_sinceUpdate, 0);
    if (ship->IsDead()) {
        _currentThruster = 0;
    } else {
        // Repeated here because a player can disconnect after `OnShipLoaded` made the body
        // kinematic.
        if (_player->DisconnectedPlayer()) _rigidbody->SetKinematic(false);
        ShowMotion(*ship, seconds);
    }
    SetShipIsMoving(!engine::Same(_currentThruster, 0));
}

void PlayerMovement::ShowMotion(ShipBase& ship, float seconds) {
    float up = _playerInput->GetMovementUp(), strafe = _playerInput->GetMovementStrafe();
    if (_movementHintRoot) {
        _movementUpHint->SetActive(up > 0);
        _movementDownHint->SetActive(up < 0);
        _rotationLeftHint->SetActive(strafe < 0);
        _rotationRightHint->SetActive(strafe > 0);
    }
    // Full helm tilts the body by half the maximum angle.
    ship.MovementXRotate =
        engine::Smooth(ship.MovementXRotate, up * ship.MovementXBodyRotationAngleMax / 2, ship.MovementXRotateRef,
                       ship.MovementXBodyRotationSmooth, engine::NoLimit, seconds);
    ship.ShipEngine->SetPlayerController(_player);
    ship.ShipEngine->SetSpeed(Engines() * _currentThruster * _movementSpeedMultiplier);
}

void PlayerMovement::ShowHints(bool shown) {
    if (_movementHintRoot) _movementHintRoot->SetActive(shown && _player->IsGlobalPlayer());
}

COMPONENT(PlayerMovement, FIELD(_movementHintRoot), FIELD(_rotationLeftHint), FIELD(_rotationRightHint),
          FIELD(_movementUpHint), FIELD(_movementDownHint))
