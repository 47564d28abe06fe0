#include "tools/spar/Novice.h"

#include "engine/core/Time.h"
#include "engine/input/InputFeed.h"
#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "game/battle/cameras/CameraControl.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/weapons/Weapon.h"

using namespace engine;

namespace {

constexpr float PictureHalf = 40;  // degrees to either side
constexpr float Reaction = 0.8f;   // seconds until he turns to what came into the picture
constexpr float Remembers = 3;     // seconds in which he turns after what has left it
constexpr float TurnsTheView = 35; // degrees a second
constexpr float LooksAround = 25;  // the same, without anything to look at
constexpr float Wide =
    25; // degrees beside the enemy, of two salvos in three: the turret, which aims by itself, evens it out
constexpr float Near = 250;            // where he stops instead of sailing past
constexpr float CountsADegree = 12.5f; // of the mouse

// Degrees to the right and up.
Vec2 Bearing(const Transform& from, Vec3 point) {
    Vec3 way = point - from.Position(), ahead = from.Forward();
    const Vec3 level(1, 0, 1);
    return {SignedAngle(ahead * level, way * level, Vec3::Up()), Angle(ahead, Vec3::Up()) - Angle(way, Vec3::Up())};
}

const Transform& Eye() { return CameraControl::Instance->Camera->Place(); }

bool IsInPicture(const PlayerController& enemy) {
    return std::abs(Bearing(Eye(), enemy.Place().Position()).x) < PictureHalf;
}

void Press(Key key, bool down) { InputFeed::Key(key, down); }

} // namespace

void Novice::Act() {
    const Ref<PlayerController>& own = PlayerController::GlobalPlayer;
    if (!own || !own->IsSpawned() || own->IsDead() || !CameraControl::Instance) return;
    LookForEnemy();
    Steer();
    if (_enemy)
        AimAndFire();
    else
        LookAround();
}

// Whoever is nearest in the picture, until it is sunk or out of sight.
void Novice::LookForEnemy() {
    const PlayerController& own = *PlayerController::GlobalPlayer;
    auto seen = [&](const Ref<PlayerController>& other) {
        return other && !other->IsDead() && other->IsSpawned() && other->GetTeam() != own.GetTeam() &&
               own.CheckPlayerVisibility(other) && IsInPicture(*other);
    };
    if (seen(_enemy)) return;
    if (_enemy) {
        _turnsLeft = Bearing(Eye(), _enemy->Place().Position()).x < 0;
        _lostAt = Time::Game;
    }
    _enemy = nullptr;
    auto distance = [&](const Ref<PlayerController>& other) {
        return Distance(other->Place().Position(), own.Place().Position());
    };
    for (const Ref<PlayerController>& other : PlayerController::PlayerList)
        if (seen(other) && (!_enemy || distance(other) < distance(_enemy))) _enemy = other;
    if (_enemy && Time::Game - _lostAt > Remembers) _noticedAt = Time::Game;
}

// Full ahead until an enemy is near; the bow follows the view.
void Novice::Steer() const {
    const PlayerController& own = *PlayerController::GlobalPlayer;
    const Transform& vessel = own.Place();
    bool isNear = _enemy && Distance(_enemy->Place().Position(), vessel.Position()) < Near;
    bool tapping = Time::FrameNumber % 8 < 4;
    Press(Key::W, tapping && !isNear);
    Press(Key::S, tapping && isNear && own.Movement()->GetNormalizedShipSpeed() > 0);

    float right = Bearing(vessel, vessel.Position() + Eye().Forward() * 500).x;
    float up = _enemy ? _enemy->Place().Position().y - vessel.Position().y : 0;
    Press(Key::D, right > 12);
    Press(Key::A, right < -12);
    Press(Key::Space, up > 20);
    Press(Key::C, up < -20);
}

// After the one that left the picture, or just round.
void Novice::LookAround() const {
    Press(Key::MouseLeft, false);
    float speed = Time::Game - _lostAt < Remembers ? TurnsTheView : LooksAround;
    InputFeed::MouseMotion({(_turnsLeft ? -1 : 1) * speed * Time::Delta * CountsADegree, 0});
}

void Novice::AimAndFire() {
    if (Time::Game - _noticedAt < Reaction) return;
    const Ref<Weapon>& tubes = PlayerController::GlobalPlayer->Ship()->MainWeapon;
    bool isLoaded = tubes && tubes->CanFire(), misses = isLoaded && _shots % 3 != 0;
    Vec2 off = Bearing(Eye(), _enemy->Place().Position()) + Vec2(misses ? Wide : 0, 0);
    InputFeed::MouseMotion(off.Normalized() * std::min(off.Length(), TurnsTheView * Time::Delta) * CountsADegree);
    bool fires = isLoaded && off.Length() < 3 && Time::FrameNumber % 20 < 10;
    Press(Key::MouseLeft, fires);
    if (std::exchange(_wasLoaded, isLoaded) && !isLoaded) _shots++;
}
