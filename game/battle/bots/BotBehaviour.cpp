/*
 * Turns a role's goal into helm orders for one vessel. PerformMovement is called once a frame but
 * decides only in the frames of the vessel's group: it updates the role, then tries cover, then a
 * station, and asks for an ordinary path only without either. Requests go to the path finder and
 * come back through UpdatePathList into _pathNEW, the one list of cells that MoveByPath follows
 * whatever put them there. Steer hands the resulting order to the two axes and the thruster, and
 * nothing here changes it until the next decision.
 */
#include "game/battle/bots/BotBehaviour.h"

#include "engine/core/Time.h"
#include "engine/debug/DebugWindows.h"
#include "engine/maths/Maths.h"
#include "engine/maths/Random.h"
#include "engine/physics/Body.h"
#include "game/battle/bots/BotBehaviourHolder.h"
#include "game/battle/bots/BotMovementBehaviourSwitcher.h"
#include "game/battle/bots/BotSight.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/controls/UIPlayerControls.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/navigation/GridBase.h"
#include "game/battle/navigation/PathfindMaster.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Tag.h"
#include "game/core/TutorialManager.h"
#include "game/core/Utilities.h"
#include "game/core/switches/UiBotController.h"
#include "game/net/rooms/Remote.h"

using namespace engine;

// SetBotMovementType is registered here because ChangeBotMovementType calls it by that text;
// rename all three together.
COMPONENT(BotBehaviour, FIELD(_botBehaviourHolder), FIELD(_targetUpdateTimer), FIELD(_roleUpdateTimer),
          FIELD(_debugShowPath), FIELD(_pathColor), REMOTE(SetBotMovementType))

namespace {

constexpr size_t ShortPath = 10;       // cells. Longer paths are kept and pruned, shorter ones only replaced
constexpr float SameDestination = 140; // between the ends of two long paths
constexpr size_t CellsAhead = 3;       // steering looks so far along the path
constexpr float DepthTolerance = 10;
constexpr float WorthTurningFor = 90;                   // the least distance
// A hard turn extends the hold on its path to 5 seconds from now, but never past 15 seconds after
// the path was taken. With a path taken at 100, a turn at 108 keeps it until 113, and one at 112
// until 115, not 117.
constexpr float RunAfterTurn = 5, LongestKeptPath = 15; // seconds

// Where a point lies as seen from a vessel's bow, ignoring depth.
struct Bearing {
    Bearing(const Transform& vessel, Vec3 point) {
        Vec3 from = vessel.Position(), forward = vessel.Forward();
        Vec3 direction = Vec3(point.x - from.x, 0, point.z - from.z).Normalized();
        side = Cross(forward, direction).y;
        ahead = Dot(forward, direction);
    }
    // No rudder only when the point is nearly in line and not behind. A point dead astern has a
    // sine of 0 too, but its negative cosine gives full right rudder, so the vessel does turn
    // round. A tolerance of 0.1 is about 6 degrees to either side.
    float Rudder(float tolerance) const {
        return std::abs(side) <= tolerance && ahead >= 0 ? 0.f : side < 0 ? -1.f : 1.f;
    }

    float side;  // the sine, positive to the right
    float ahead; // the cosine
};

} // namespace

void BotBehaviour::OnCreated() {
    _rigidbody = Find<Body>();
    _playerMovement = Find<PlayerMovement>();
    _input = Find<PlayerInput>();
    _lastStep = Time::StepCount;
    if (!_rooms->IsOffline()) return;
    MovementStrafeChanged(_botMovementStrafe = 0);
    _playerMovement->TransmissionUp();
}

// Any step since the last frame counts: at a steady frame rate some groups are never the latest.
void BotBehaviour::OnFrame() {
    int steps = std::max(Time::StepCount - std::exchange(_lastStep, Time::StepCount), 1);
    // Steps since this group's own step last came round. At step 100, two steps after the last
    // frame, group 9 gets 106 % 15 = 1 and is due, while group 8 gets 2 and is not. UpdateGroups
    // is added first so that the unsigned difference can't wrap below zero at the first steps.
    uint32_t sinceOwnStep = (static_cast<uint32_t>(Time::StepCount) + UpdateGroups - PathUpdateGroupId) % UpdateGroups;
    _shouldUpdateCahced = sinceOwnStep < static_cast<uint32_t>(steps);
}

void BotBehaviour::OnDestroyed() {
    if (_botMovementBehaviour) _botMovementBehaviour->BroadcastOnDestroy();
}

PlayerController& BotBehaviour::Player() const {
    // Looked up on first use and then kept, which is why _player is mutable. The lookup includes
    // inactive objects.
    if (!_player) _player = Find<PlayerController>(Own, AlsoInactive);
    return *_player;
}

void BotBehaviour::PerformMovement() {
    // Stamped and counted in every frame, before the group check, so that IsSteering holds between
    // decisions and both timers measure real game time.
    _steeredAt = Time::Game;
    _aiPositionUpdateTimer += Time::Delta;
    _aiRoleUpdateTimer += Time::Delta;
    if (!_shouldUpdateCahced) return;

    UpdateRole();
    // Offline, only the global player's vessel is steered past this point; others stop after the
    // role.
    if (_rooms->IsOffline() && !Player().IsGlobalPlayer()) return;
    if (IsFiredByHand()) TakeFramedTarget();
    // The order matters. Cover gives up the station and replaces the path, a station is sought
    // only without cover, and an ordinary path only without both. When cover is dropped during its
    // update, the same pass already goes on to the station and the path.
    UpdateCover();
    if (!_cover.Cell()) UpdateStation();
    if (!_cover.Cell() && !_station.Cell()) UpdatePath();
    if (HoldsPosition())
        RotateToAttackTarget();
    else
        MoveByPath();
}

bool BotBehaviour::IsSteering() const { return Time::Game - _steeredAt < 1; }

bool BotBehaviour::HoldsPosition() {
    // In cover only the cover decides: the vessel stays put once it hides and otherwise keeps
    // moving. Outside it, a vessel fired by hand also needs the player to have the very target
    // framed, or it sails on.
    if (_cover.Cell()) return _cover.Hides();
    return !_station.Cell() && TargetInWeaponRange && BehaviourPrioritet() == BehaviourPrioritet::Attack &&
           (!IsFiredByHand() || BotMovementBehaviour::SeenTarget(Player()) == Target);
}

// ---- for a player who leaves the steering to it

bool BotBehaviour::IsFiredByHand() const {
    return Player().IsGlobalPlayer() && !UiBotController::EnableAiControlForPlayer;
}

// At once: the player is waiting to fire.
void BotBehaviour::TakeFramedTarget() {
    Ref<ShipBase> framed = BotMovementBehaviour::SeenTarget(Player());
    // The framed vessel is remembered in every pass, but a new path is wanted only when it changes
    // to one that isn't the target yet. Keeping the same enemy framed therefore doesn't ask again
    // and again.
    if (std::exchange(_framed, framed) != framed && framed && framed != Target) _shouldUpdatePath = true;
}

Ref<ShipBase> BotBehaviour::EnemyForThePlayer() const {
    PlayerController& player = Player();
    if (!IsFiredByHand() || player.IsDead() || !_input->PlayerUi || !_input->PlayerUi->IsAutopilotActive()) return {};
    float nearest = player.Ship()->MainWeaponRange();
    // Takes the range by reference: the loop below lowers it to the distance of the best enemy so
    // far. With a range of 400 and a first enemy at 300, the next one is tested against 300. A
    // framed enemy in reach is tested first and wins even if another is nearer.
    auto isInReach = [&](const Ref<ShipBase>& enemy) {
        return player.Ship()->TargetInFireRange(enemy, nearest) &&
               player.CheckPlayerVisibility(enemy->playerController);
    };
    if (Ref<ShipBase> framed = BotMovementBehaviour::SeenTarget(player); framed && isInReach(framed)) return framed;
    Ref<ShipBase> best;
    for (const Ref<PlayerController>& enemy : PlayerController::PlayerList) {
        if (enemy->IsDead() || enemy->GetTeam() == player.GetTeam() || !isInReach(enemy->Ship())) continue;
        best = enemy->Ship();
        nearest = Distance(best->Place().Position(), player.Place().Position());
    }
    return best;
}

// ---- roles

void BotBehaviour::ChangeBotMovementType(S::BotMovementType role) {
    if (role == _botMovementType) return;
    if (_rooms->IsOffline())
        SetBotMovementType(role);
    else
        Find<NetworkView>()->Call("SetBotMovementType", rooms::Receivers::All, role);
}

void BotBehaviour::SetBotMovementType(S::BotMovementType role) {
    // The old role is told before it is let go. The holder may know no record for the new one;
    // CurrentBotMovementBehaviour then supplies a substitute on its next call.
    if (_botMovementBehaviour) _botMovementBehaviour->BroadcastOnDestroy();
    _botMovementType = role;
    _botMovementBehaviour = _botBehaviourHolder->GetMovementBehaviourByType(role);
    ResetPath();
}

const Ref<BotMovementBehaviour>& BotBehaviour::CurrentBotMovementBehaviour() {
    if (!_botMovementBehaviour)
        _botMovementBehaviour = _botBehaviourHolder->GetMovementBehaviourByType(_botMovementType);
    if (!_botMovementBehaviour) _botMovementBehaviour = New<BotMovementBehaviour>(); // an unknown role goes nowhere
    return _botMovementBehaviour;
}

const Ref<BotMovementBehaviourSwitcher>& BotBehaviour::CurrentBotMovementBehaviourSwitcher() {
    // A miss is not remembered: without a switcher for the level, each call asks the holder again.
    if (!_botMovementBehaviourSwitcher)
        _botMovementBehaviourSwitcher = _botBehaviourHolder->GetMovementBehaviourSwitcher();
    return _botMovementBehaviourSwitcher;
}

BehaviourPrioritet BotBehaviour::BehaviourPrioritet() {
    return CurrentBotMovementBehaviour()->CurrentBehaviourPrioritet();
}

bool BotBehaviour::ShouldUpdateRole() {
    S::RoundType round = Utilities::GetRoundType();
    return (round == S::RoundType::CAPTURE_THE_POINT || round == S::RoundType::MP_GRABPOINTS) &&
           !Player().IsGlobalPlayer() && MultiplayerBehaviour::Instance()->campaignMissionId.IsNullOrEmpty();
}

void BotBehaviour::UpdateRole() {
    if (_aiRoleUpdateTimer < _roleUpdateTimer || !ShouldUpdateRole()) return;
    // The first call also fills the member that the next line uses directly. The timer restarts
    // only after a choice was made, so a vessel turned away here tries again at its next decision.
    if (!CurrentBotMovementBehaviourSwitcher() || !Player().IsMyBot()) return;
    ChangeBotMovementType(_botMovementBehaviourSwitcher->GetMovementType(Player()));
    _aiRoleUpdateTimer = 0;
}

// ---- cover

// The run for cover replaces the path.
void BotBehaviour::UpdateCover() {
    // Seek may find nothing; the station and the path then stay as they were.
    if (WantsCover()) _cover.Seek(Player(), Target);
    if (!_cover.Cell()) return;
    _station.Leave();
    _cover.Update(Player());
    _pathNEW.clear();
    if (_cover.Cell()) _pathNEW.push_back(_cover.Cell());
}

// Nobody gives an objective up for it, and the player's autopilot never runs.
bool BotBehaviour::WantsCover() {
    PlayerController& bot = Player();
    return bot.IsBot() && bot.GetHealthProcent() < CurrentBotMovementBehaviour()->CoverBelow() && bot.IsAttacked() &&
           BehaviourPrioritet() == BehaviourPrioritet::Attack && Target &&
           bot.CheckPlayerVisibility(Target->playerController) && !IsInObjective();
}

bool BotBehaviour::IsInObjective() const { return Player().CurrentCapturePoint() || Player().CurrentGrabPoint(); }

// ---- the way into a battle, and about in it

// Nobody leaves an objective for a better place to shoot from, but mates make room for each other in a zone.
void BotBehaviour::UpdateStation() {
    if (_lane.Update(Player())) _shouldUpdatePath = true;
    Node* before = _station.Cell();
    _station.Update(Player(), Target, HoldsPosition() && !Player().CurrentGrabPoint());
    if (_station.Cell() == before) return;
    // Leaving a station wants an ordinary path at once, while a new station cancels that wish, as
    // its own path is requested below.
    _shouldUpdatePath = !_station.Cell(); // once there it looks for the enemy anew
    if (!_station.Cell()) return;
    _pathNEW.clear();
    // No request is made when the vessel's cell can't be found or is the station itself. The
    // station is then refused, not kept without a path.
    if (!GetPathToNode(_station.Cell())) _station.Refuse();
}

// ---- paths

void BotBehaviour::ResetPath() {
    _cover.Leave();
    _station.Leave();
    _pathNEW.clear();
    // A request still under way is forgotten, so that a new one can go out at once. Its answer, if
    // it comes, is taken like any other.
    _pathReturned = _shouldUpdatePath = true;
    // More than the usual wait, so the next UpdatePath is due.
    _aiPositionUpdateTimer = 999;
    _aiRoleUpdateTimer = 0;
}

void BotBehaviour::UpdatePath() {
    if (_aiPositionUpdateTimer < _targetUpdateTimer && !_shouldUpdatePath) return;
    _shouldUpdatePath = false;
    _aiPositionUpdateTimer = 0;
    // Turns false only if a request really went out. A failed attempt leaves it true, and the next
    // due time tries again.
    if (_pathReturned) _pathReturned = !GetPath();
}

// These three say whether a request was made.
bool BotBehaviour::GetPath() {
    // The zero vector means no goal all through this method, so a goal exactly at the origin
    // counts as none. The tutorial's checkpoint comes before the role's goal, and the lane may
    // redirect either while no target is in weapon range.
    Vec3 goal;
    if (TutorialManager::NeedTutorial && Player().IsGlobalPlayer())
        if (Ref<Object> checkpoint = TagRegistry::GetObjectByTag("tutorial_checkpoint_2"))
            goal = checkpoint->Place().Position();
    if (goal == Vec3()) goal = CurrentBotMovementBehaviour()->GetTarget(*this);
    if (goal != Vec3() && !TargetInWeaponRange)
        goal = _lane.Lead(Place().Position(), goal, BehaviourPrioritet() == BehaviourPrioritet::Attack);
    if (goal != Vec3()) return GetPathToPosition(goal);
    Log::Warning("wtf??");
    return false;
}

bool BotBehaviour::GetPathToPosition(Vec3 goal) { return GetPathToNode(GridBase::GetInstance()->FindWalkable(goal)); }

bool BotBehaviour::GetPathToNode(Node* targetNode) {
    GridBase& grid = *GridBase::GetInstance();
    Node* current = grid.FindNodeByPosition(Place().Position());
    if (!current) {
        Log::Warning("No currentNode??{}", Owner().Name());
        return false;
    }
    // A vessel pushed into a blocked cell starts from the closest walkable one; otherwise it could
    // find no way out.
    if (!current->isWalkable) current = grid.FindClosestWalkable(current, current->worldPosition);
    if (!current) {
        Log::Warning("No walkable currentNode??{}", Owner().Name());
        return false;
    }
    if (!targetNode || targetNode == current) return false;
    PathfindMaster::GetInstance()->RequestPathfind(
        current, targetNode, Bound(this, [this](const NodePath& path, int64_t, Colour) { UpdatePathList(path); }));
    return true;
}

void BotBehaviour::UpdatePathList(const NodePath& path) {
    // Set even when the path is then turned down, or UpdatePath would never ask again.
    _pathReturned = true;
    if (path.empty()) _station.Refuse(); // walled in
    // The sizes are tested first, so back() is never called on an empty path. With 30 cells held,
    // an answer of 25 cells ending 100 away from the old end is dropped, one ending 200 away
    // replaces it, and so does one of 8 cells, unless a hard turn still holds the path.
    bool leadsThereAlready = _pathNEW.size() > ShortPath && path.size() > ShortPath &&
                             Distance(_pathNEW.back()->worldPosition, path.back()->worldPosition) <= SameDestination;
    if (leadsThereAlready || (Time::Game < _keepPathUntil && !_pathNEW.empty())) return;
    _pathNEW = path;
    _pathTakenAt = Time::Game;
}

void BotBehaviour::RemoveCurrentNodeFromPath() {
    auto here = std::ranges::find(_pathNEW, GridBase::GetInstance()->FindNodeByPosition(Place().Position()));
    // Drops the cells before the present one and keeps that one: in C, the path A B C D becomes C
    // D. Off the path nothing is removed.
    if (here != _pathNEW.end()) _pathNEW.erase(_pathNEW.begin(), here);
}

// ---- steering

void BotBehaviour::MoveByPath() {
    if (_pathNEW.size() > ShortPath || _station.Cell()) RemoveCurrentNodeFromPath();
    if (_pathNEW.empty()) return Steer({});

    Vec3 point = ClearOfMates(SteeringPoint());
    ShowPath(point);
    // The highest speeds so far give the turning circle in ThrustInTurn: 10 units a second at 0.2
    // radians a second make a radius of 50.
    _maxAngular = std::max(_maxAngular, _rigidbody->AngularVelocity().Length());
    _maxVelocity = std::max(_maxVelocity, _rigidbody->Velocity().Length());

    Vec3 way = point - Place().Position();
    float up = way.y > DepthTolerance ? 1.f : way.y < -DepthTolerance ? -1.f : 0.f;
    Bearing bearing(Place(), point);
    float rudder = bearing.Rudder(0.1f);
    // Full ahead when the bow points the right way; otherwise the angle and the distance decide.
    float thrust = rudder == 0 ? 1 : ThrustInTurn(bearing.side, bearing.ahead, way.Length());
    // A hard turn outlasts several answers of the path finder. A bot that took each of them would never get away.
    if (thrust < 0 && way.Length() > WorthTurningFor)
        _keepPathUntil = std::min(Time::Game + RunAfterTurn, _pathTakenAt + LongestKeptPath);
    // Must follow the test above, which recognises a hard turn by its negative thrust. Raised
    // earlier, a turn made at speed would no longer hold its path.
    if (thrust < 1 && TurnsAtSpeed(way.Length())) thrust = 1;
    // The unwedger sees the finished order, and what it returns is what gets steered.
    Steer(_unwedger.Check(Place().Position(), Place().Forward(), {up, rudder, thrust}));
}

// Turning in reverse is too slow for a bot that runs for cover, and for one that has done little else for a while.
bool BotBehaviour::TurnsAtSpeed(float distance) const {
    constexpr float RoomToTurn = 70;
    bool hurries = _cover.Cell() ? distance > WorthTurningFor : _unwedger.Dithers() && !IsInObjective();
    // Speed is used only with 70 units of navigable water ahead of the bow.
    return hurries && BotSight::IsNavigable(Place().Position(), Place().Position() + Place().Forward() * RoomToTurn);
}

// Some cells ahead, which rounds the path's corners; fewer where rock lies in between.
Vec3 BotBehaviour::SteeringPoint() const {
    constexpr float Reached = 45;
    Vec3 here = Place().Position();
    // The path must not be empty, or the last line would index before its start; MoveByPath sees
    // to that. Cells are tried from the third back to the first. If none is in clear sight, or a
    // cell nearer than 45 is met first, the farthest of them is taken.
    size_t farthest = std::min(_pathNEW.size(), CellsAhead);
    for (size_t ahead = farthest; ahead > 0; --ahead) {
        Vec3 point = _pathNEW[ahead - 1]->worldPosition;
        if (Distance(here, point) < Reached) break;
        if (BotSight::IsNavigable(here, point)) return point;
    }
    return _pathNEW[farthest - 1]->worldPosition;
}

// Boats on the same course keep a hull's length apart: each steers to its own side of a mate close by.
Vec3 BotBehaviour::ClearOfMates(Vec3 point) const {
    constexpr float Room = 80, Aside = 1.5f;
    Vec3 here = Place().Position(), right = Place().Right();
    float shift = 0;
    for (const Ref<PlayerController>& mate : PlayerController::PlayerList) {
        // Compares with the cached _player, which WantsCover has filled through Player() earlier
        // in the same pass.
        if (mate == _player || mate->IsDead() || mate->GetTeam() != Player().GetTeam()) continue;
        Vec3 away = here - mate->Place().Position();
        float distance = away.Length(), side = Dot(away, right);
        // A mate 60 away to the left gives 1.5 * 20 = 30 to the right. Shifts add up, so mates at
        // equal distances on both sides cancel out. If the shifted point is not navigable, the
        // original one stands.
        if (distance < Room) shift += (side < 0 ? -Aside : Aside) * (Room - distance);
    }
    if (shift == 0) return point;
    Vec3 aside = point + right * shift;
    return BotSight::IsNavigable(here, aside) ? aside : point;
}

// The nearer the point lies to the turning circle, the slower; a hard turn is made in reverse.
float BotBehaviour::ThrustInTurn(float side, float ahead, float distance) const {
    // More than 30 degrees off the line of the keel, ahead or astern.
    if (std::abs(side) > 0.5f) return -0.5f;
    float radius = _maxVelocity / _maxAngular; // not a number before it has moved, which gives full thrust
    float behind = Clamp01(-ahead);
    // With a radius of 50 and the point ahead, thrust is 0 below 50, half up to 150 and full
    // beyond. With the point right astern the limits are 100 and 200, since the vessel has to come
    // round first.
    if (distance < radius * (behind + 1)) return 0;
    return distance > radius && distance < radius * (behind + 3) ? 0.5f : 1;
}

void BotBehaviour::RotateToAttackTarget() {
    if (!Target) return Steer({});
    Vec3 point = Target->Place().Position();
    ShowPath(point);
    // Only the rudder is set, so the vessel turns on the spot. The wider tolerance, about 17
    // degrees, keeps it from hunting around the target's bearing.
    Steer({.strafe = Bearing(Place(), point).Rudder(0.3f)});
}

void BotBehaviour::Steer(const HelmOrder& order) {
    MovementUpChanged(_botMovementUp = order.up);
    MovementStrafeChanged(_botMovementStrafe = order.strafe);
    _playerMovement->SetThrusterValue(order.thrust, false);
    _playerMovement->GetMovementCoef(); // stores it, for the engine's noise
}

void BotBehaviour::ShowPath(Vec3 steeringPoint) {
    if (!_debugShowPath) return;
    // The default colour means none was chosen yet; one set in the template stays. The random
    // shade tells vessels of one team apart.
    if (_pathColor == Colour()) {
        float shade = Random::Shared().Range(0.5f, 1.f);
        _pathColor = Player().GetTeam() == 0 ? Colour(0, 0, shade, 1) : Colour(shade, 0, 0, 1);
    }
    DebugWindows::Line(Place().Position(), steeringPoint, Colour(1, 1, 0, 1));
    GridBase::GetInstance()->ShowPath(_pathNEW, 0, _pathColor);
}
