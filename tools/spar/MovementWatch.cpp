/*
 * Samples the vessels at each Look and keeps running shares of how many lie still, keep to the
 * side lanes or overlap a mate. Follow compares a vessel with its track from the look before, so
 * seconds must be the time since then.
 */
#include "tools/spar/MovementWatch.h"

#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/player/PlayerController.h"

namespace {
constexpr float StillBelow = 4;                       // units a second; boats make 21 to 33
constexpr float MiddleThird = 320, CentralLane = 460; // of the level's length to each side, and its width
constexpr float BoatLength = 45;                      // of the smallest
} // namespace

void MovementWatch::Look(float seconds) {
    std::vector<const PlayerController*> living;
    for (const Ref<PlayerController>& vessel : PlayerController::PlayerList) {
        if (!vessel->IsSpawned() || vessel->IsDead()) {
            // Forgets the track, so a vessel that returns elsewhere isn't compared with the place
            // where it sank.
            _tracks.Remove(vessel->ViewId());
            continue;
        }
        Follow(*vessel, seconds);
        // Compares only with those already listed, so each pair counts once: three mates make
        // three pairs.
        for (const PlayerController* other : living)
            if (other->GetTeam() == vessel->GetTeam())
                _crowded.Count(Distance(other->Place().Position(), vessel->Place().Position()) < BoatLength);
        living.push_back(vessel.TryGet());
    }
}

void MovementWatch::Follow(const PlayerController& vessel, float seconds) {
    Vec3 here = vessel.Place().Position();
    if (std::abs(here.z) < MiddleThird) _side.Count(std::abs(here.x) > CentralLane / 2);
    const Track* before = _tracks.Find(vessel.ViewId());
    // Starts at zero, so moving or being in an objective ends the run.
    Track track{here};
    if (before) {
        // With half a second between looks, less than 2 units counts as still.
        bool still = Distance(here, before->position) < StillBelow * seconds;
        _still.Count(still);
        if (still && !vessel.CurrentBotBehaviour()->IsInObjective()) track.stillFor = before->stillFor + seconds;
        if (track.stillFor > Longest) {
            Longest = track.stillFor;
            Worst = Format("{}:{}@{:.0f},{:.0f},{:.0f}", vessel.ViewId(),
                           EnumText(vessel.CurrentBotBehaviour()->BotMovementType()), here.x, here.y, here.z);
        }
    }
    // Comes last, since before is still read above.
    _tracks.Set(vessel.ViewId(), track);
}

int MovementWatch::Still() const { return _still.Percent(); }
int MovementWatch::Side() const { return _side.Percent(); }
int MovementWatch::Crowded() const { return _crowded.Percent(); }
