#include "tools/spar/StuckWatch.h"

#include "engine/core/Time.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/player/PlayerController.h"

using engine::Time;

namespace {
constexpr float Progress = 40; // about a boat's length
constexpr float Arrived = 75;  // beside the last cell of its path
} // namespace

// Whoever turns on the spot towards an enemy in range, lies in cover, holds an objective or has arrived, wants to stay.
bool StuckWatch::WantsToMove(const PlayerController& vessel) {
    BotBehaviour& driver = *vessel.CurrentBotBehaviour();
    const NodePath& path = driver.PathNEW();
    bool hasWay = !path.empty() && Distance(path.back()->worldPosition, vessel.Place().Position()) > Arrived;
    return vessel.IsSpawned() && !vessel.IsDead() && !driver.HoldsPosition() && !driver.IsInObjective() && hasWay;
}

void StuckWatch::Look() {
    for (const Ref<PlayerController>& vessel : PlayerController::PlayerList) {
        Vec3 here = vessel->Place().Position();
        const Anchor* anchor = _anchors.Find(vessel->ViewId());
        if (!anchor || !WantsToMove(*vessel) || Distance(here, anchor->position) > Progress) {
            _anchors.Set(vessel->ViewId(), {here, Time::Game});
        } else if (Time::Game - anchor->time > Longest) {
            Longest = Time::Game - anchor->time;
            Worst = Format("{}:{}@{:.0f},{:.0f},{:.0f}", vessel->ViewId(),
                           EnumText(vessel->CurrentBotBehaviour()->BotMovementType()), here.x, here.y, here.z);
        }
    }
}
