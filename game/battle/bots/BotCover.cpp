/*
 * Runs a bot's retreat behind rock as a small state machine whose state is the chosen cell. Seek
 * picks the cell and starts the run, Update judges at each call whether the bot is hidden, found
 * or out of time, and Leave drops the cell. Two deadlines tie them together: one ends the run or
 * the stay, the other holds off the next search.
 */
#include "game/battle/bots/BotCover.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "game/battle/bots/BotSight.h"
#include "game/battle/navigation/GridBase.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"

namespace {

constexpr float LongestRunForCover = 12, TimeInCover = 7, TimeBetweenCovers = 20, TimeBetweenSearches = 2; // seconds

bool IsBehindRock(Vec3 point, const ShipBase& threat) { return !BotSight::IsClear(threat.Place().Position(), point); }

// The hidden cell that is quickest to reach in a straight run, or none.
Node* FindCover(const engine::Transform& vessel, const ShipBase& threat) {
    constexpr int CellsAround = 4;
    constexpr float LongestWay = 260, LeastDistanceToThreat = 150;
    constexpr float WayPerDegree = 1, WayPerUnitOfDepth = 1; // what turning and diving cost besides
    constexpr Vec3 Deckhouse(0, 12, 0);

    Vec3 here = vessel.Position();
    GridBase& grid = *GridBase::GetInstance();
    std::vector<std::pair<float, Node*>> near;
    for (Node* cell : grid.GetNeighbours(grid.FindNodeByPosition(here), true, CellsAround)) {
        Vec3 way = cell->worldPosition - here;
        // A cell 100 away, 90 degrees off the bow and 20 deeper costs 100 + 90 + 20 = 210 and
        // stays under the limit of 260.
        float cost =
            way.Length() + engine::Angle(vessel.Forward(), way) * WayPerDegree + std::abs(way.y) * WayPerUnitOfDepth;
        if (cost < LongestWay && Distance(cell->worldPosition, threat.Place().Position()) > LeastDistanceToThreat)
            near.emplace_back(cost, cell);
    }
    std::ranges::stable_sort(near, {}, &std::pair<float, Node*>::first);
    for (const auto& [cost, cell] : near) {
        Vec3 place = cell->worldPosition;
        // The cheapest cell comes first, so the first that passes is taken. Both the cell and a
        // point 12 above it must be hidden.
        if (IsBehindRock(place + Deckhouse, threat) && IsBehindRock(place, threat) &&
            BotSight::IsNavigable(here, place))
            return cell;
    }
    return nullptr;
}

} // namespace

void BotCover::Seek(const PlayerController& bot, const Ref<ShipBase>& threat) {
    if (_cell || engine::Time::Game < _notBefore) return;
    _cell = FindCover(bot.Place(), *threat);
    _threat = threat;
    // Set even when nothing was found, so a failed search is repeated after 2 seconds at the
    // earliest.
    _notBefore = engine::Time::Game + TimeBetweenSearches;
    _leaveAt = engine::Time::Game + LongestRunForCover;
}

void BotCover::Update(const PlayerController& bot) {
    constexpr float Arrived = 15;
    if (!_cell) return;
    if (engine::Time::Game >= _leaveAt || !_threat || _threat->playerController->IsDead()) return Leave();

    Vec3 here = bot.Place().Position();
    bool wasHidden = std::exchange(_hides, IsBehindRock(here, *_threat));
    // Once hidden, the 12 seconds for the run give way to 7 seconds of stay.
    if (_hides && !wasHidden) _leaveAt = engine::Time::Game + TimeInCover;
    if (!_hides && (wasHidden || Distance(here, _cell->worldPosition) < Arrived)) Leave(); // the enemy has moved
}

void BotCover::Leave() {
    // Only giving up a real cell starts the 20 seconds; a repeated call does not extend them.
    if (std::exchange(_cell, nullptr)) _notBefore = engine::Time::Game + TimeBetweenCovers;
    _hides = false;
}
