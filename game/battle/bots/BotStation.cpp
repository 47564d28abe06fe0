#include "game/battle/bots/BotStation.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/maths/Random.h"
#include "engine/physics/Collider.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/navigation/GridBase.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"

using engine::Time;

namespace {

constexpr float ShortestStay = 10, LongestStay = 14, LongestRun = 25, SearchEvery = 2; // seconds
constexpr float LongestStart = 12;  // in which it has to get away from where it lay
constexpr float HullToLose = 0.25f; // its share, before a spot is too hot
constexpr float RoomBetweenMates = 60;

template <class Test> bool AnyMate(const PlayerController& vessel, Test test) {
    return PlayerController::PlayerList.Any([&](const Ref<PlayerController>& other) {
        return other.TryGet() != &vessel && other->GetTeam() == vessel.GetTeam() && !other->IsDead() && test(*other);
    });
}

// Of two mates that lie side by side one has to go: never whoever steers by hand.
bool LiesBesideAMate(const PlayerController& vessel) {
    return AnyMate(vessel, [&](const PlayerController& mate) {
        BotBehaviour& helmsman = *mate.CurrentBotBehaviour();
        return Distance(mate.Place().Position(), vessel.Place().Position()) < RoomBetweenMates &&
               (!helmsman.IsSteering() || (helmsman.HoldsPosition() && mate.ViewId() < vessel.ViewId()));
    });
}

// How far a place is from the nearest mate, and from where any of them is going.
float RoomAt(Vec3 place, const PlayerController& vessel) {
    float room = 1000;
    AnyMate(vessel, [&](const PlayerController& mate) {
        room = std::min(room, Distance(mate.Place().Position(), place));
        if (const Node* cell = mate.CurrentBotBehaviour()->Station().Cell())
            room = std::min(room, Distance(cell->worldPosition, place));
        return false;
    });
    return room;
}

// Somewhere around the enemy, on either side of the present bearing. `nearest` is a share of the weapons' least range.
Vec3 DrawAround(Vec3 enemy, const PlayerController& vessel, float nearest) {
    constexpr float LeastTurn = 30, MostTurn = 70; // degrees around the enemy
    constexpr float Farthest = 0.9f;
    constexpr float HeightRange = 50;
    constexpr float LongestRange = 400; // unarmed vessels have no least one

    engine::Random& random = engine::Random::Shared();
    Vec3 here = vessel.Place().Position(), bearing = ((here - enemy) * Vec3(1, 0, 1)).Normalized();
    float range = std::min(vessel.Ship()->MinimumWeaponRange(), LongestRange);
    float turn = random.Range(LeastTurn, MostTurn) * (random.Value() < 0.5f ? 1.f : -1.f);
    Vec3 place = enemy + Quat::About(Vec3::Up(), turn) * bearing * (range * random.Range(nearest, Farthest));
    return {place.x, here.y + random.Range(-HeightRange, HeightRange), place.z};
}

Vec3 DrawWithin(const CapturePoint& zone) {
    constexpr float Inside = 0.8f; // of its radius
    float radius = zone.Find<engine::Collider>()->Bounds().half.x;
    return zone.Place().Position() + engine::Random::Shared().InSphere() * (radius * Inside);
}

// The best of some places, or none. Who holds a zone stays in it.
Node* FindStation(const PlayerController& vessel, const ShipBase& target) {
    constexpr int Draws = 16;
    constexpr float Nearest = 0.5f, NearestBetweenRocks = 0.2f;
    constexpr float EnoughRoom = 200;

    GridBase& grid = *GridBase::GetInstance();
    Vec3 here = vessel.Place().Position(), enemy = target.Place().Position();
    const Ref<CapturePoint>& zone = vessel.CurrentCapturePoint();

    Node* best = nullptr;
    float bestScore = -INFINITY;
    for (int draw = 0; draw < (best ? Draws : 2 * Draws); ++draw) {
        float nearest = draw < Draws ? Nearest : NearestBetweenRocks;
        Vec3 place = zone ? DrawWithin(*zone) : DrawAround(enemy, vessel, nearest);
        Node* cell = grid.FindNodeByPosition(place);
        if (!cell->isWalkable || Distance(cell->worldPosition, place) > grid.scale.x) continue; // in rock, or outside
        float room = RoomAt(cell->worldPosition, vessel);
        if (room < RoomBetweenMates) continue;
        float score = std::min(room, EnoughRoom) - Distance(here, cell->worldPosition) / 4;
        if (score <= bestScore || !BotSight::IsClear(cell->worldPosition, enemy)) continue;
        best = cell;
        bestScore = score;
    }
    return best;
}

} // namespace

void BotStation::Update(const PlayerController& vessel, const Ref<ShipBase>& target, bool holds) {
    constexpr float Arrived = 50, ArrivedInZone = 25, BoatLength = 55;
    if (_cell) {
        Vec3 here = vessel.Place().Position();
        float run = Time::Game - _setOffAt;
        bool isThere = Distance(here, _cell->worldPosition) < (vessel.CurrentCapturePoint() ? ArrivedInZone : Arrived);
        bool isBlocked = run >= LongestStart && Distance(here, _berth) < BoatLength;
        if (isThere || isBlocked || run >= LongestRun || !target || target->playerController->IsDead()) _cell = nullptr;
        return;
    }
    if (Vec3 here = vessel.Place().Position(); Distance(here, _berth) > BoatLength) {
        _berth = here;
        _stayUntil = Time::Game + engine::Random::Shared().Range(ShortestStay, LongestStay);
        _hull = vessel.GetHealthProcent();
    }
    if (!holds || !target || Time::Game < _searchAgainAt || !IsSpent(vessel)) return;
    _cell = FindStation(vessel, *target);
    _setOffAt = Time::Game;
    _searchAgainAt = Time::Game + SearchEvery;
}

bool BotStation::IsSpent(const PlayerController& vessel) const {
    if (vessel.CurrentCapturePoint()) return LiesBesideAMate(vessel); // else it would have to leave the zone
    return Time::Game >= _stayUntil || vessel.GetHealthProcent() < _hull - HullToLose || LiesBesideAMate(vessel);
}

void BotStation::Leave() {
    _cell = nullptr;
    _berth = {};
}
