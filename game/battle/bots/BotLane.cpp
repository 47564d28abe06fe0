/*
 * Gives a vessel one waypoint for each ship it gets. Update draws it when the ship changes and
 * clears it once it is passed; Lead reads it to bend distant goals through the lane. MatesIn
 * counts the lanes that mates have already drawn, so vessels that draw later tend to spread out.
 */
#include "game/battle/bots/BotLane.h"

#include "engine/maths/Random.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/modes/capture/CapturePoint.h"
#include "game/battle/modes/capture/CapturePointsController.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/RoundType.h"
#include "game/core/Utilities.h"

namespace {

constexpr float LaneWidth = 400;

// Mates who have chosen a lane count there, and all others where they are.
int MatesIn(Vec3 lane, const PlayerController& vessel) {
    int mates = 0;
    for (const Ref<PlayerController>& mate : PlayerController::PlayerList)
        if (mate.TryGet() != &vessel && mate->GetTeam() == vessel.GetTeam() && !mate->IsDead()) {
            Vec3 way = mate->CurrentBotBehaviour()->Lane().Middle().value_or(mate->Place().Position()) - lane;
            mates += std::abs(way.x) < LaneWidth / 2;
        }
    return mates;
}

} // namespace

void BotLane::Draw(const PlayerController& vessel) {
    constexpr float DetourForAMate = 250, Whim = 100;
    _ship = vessel.Ship();
    _berth = vessel.Place().Position();
    // Cleared before the early return, so no lane outlives the ship it was drawn for.
    _middle.reset();
    S::RoundType round = Utilities::GetRoundType();
    if (IsMissionRound(round) || round == S::RoundType::TQ_SURVIVAL) return; // there are no two sides

    float least = INFINITY;
    for (const Ref<CapturePoint>& zone : CapturePointsController::CapturePoints) {
        Vec3 lane = zone->Place().Position();
        // A zone 600 away with two mates costs at least 600 + 500 = 1100, so one 900 away without
        // mates wins even with the full whim of 100.
        float cost = Distance(_berth, lane) + DetourForAMate * static_cast<float>(MatesIn(lane, vessel)) +
                     engine::Random::Shared().Range(0.f, Whim);
        if (cost >= least) continue;
        least = cost;
        _middle = lane;
    }
}

bool BotLane::Update(const PlayerController& vessel) {
    constexpr float Through = 120;
    if (_ship != vessel.Ship()) Draw(vessel);
    if (!_middle) return false;
    Vec3 way = *_middle - vessel.Place().Position();
    // The product is zero or negative once the vessel is level with the middle or past it, so
    // passing wide of it also counts as through.
    if (way.Length() > Through && Dot(way, *_middle - _berth) > 0) return false;
    _middle.reset();
    return true;
}

Vec3 BotLane::Lead(Vec3 here, Vec3 goal, bool isEnemy) const {
    constexpr float Beyond = 200, WorthADetour = 550;
    if (!_middle || Distance(here, goal) < WorthADetour) return goal;
    // Measured along the line from berth to middle: a goal 150 past the middle is sailed to
    // directly, one 250 past it by way of the lane.
    bool liesBeyond = Dot(goal - *_middle, (*_middle - _berth).Normalized()) > Beyond;
    return isEnemy || liesBeyond ? *_middle : goal;
}
