/*
 * Ends a wave mission by the ship, the waves or the clock; what a lost ship or elapsed time means
 * depends on the mission.
 */
#include "server/battle/WaveRules.h"

namespace server::battle {

void WaveRules::OnTick(float seconds) {
    MissionRules::OnTick(seconds);
    if (IsShipLost() && _mission == Mission::Guard) Lose("BY_SHIP_KILL");
    if (IsShipLost() && _mission == Mission::Boss) Win("BY_SHIP_KILL");
    if (_waves.AreAllBeaten()) Win("BY_ELIMINATION");
    if (_match.ending) return;
    _progress = std::min(_progress + seconds / MissionTime(), 1.0f);
    // With the next mark at 0.4, a wave beaten at 0.15 lifts the progress to 0.4, and `Advance`
    // requests the next one in the same tick.
    if (_waves.IsBeaten()) _progress = std::max(_progress, _waves.NextMark().value_or(0));
    _waves.Advance(_progress);
}

void WaveRules::OnTimeUp() {
    if (_mission == Mission::Guard)
        Win("BY_TIMER");
    else
        Lose("BY_TIMER");
}

} // namespace server::battle
