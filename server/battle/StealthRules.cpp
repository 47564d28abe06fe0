/*
 * Wins when all placed pickups are taken or all waves are beaten, and otherwise advances the waves
 * by the share of mission time gone: 150 of 600 seconds give 0.25.
 */
#include "server/battle/StealthRules.h"

namespace server::battle {

void StealthRules::OnMessage(const ClientMessage& message, const rooms::Player& sender) {
    if (message.StealthPickupObjectAdd) {
        int id = message.StealthPickupObjectAdd->Id;
        if (id >= 0 && id < MaxListed) _placed.insert(id);
    } else if (message.StealthPickupObjectPickedUp) {
        int id = message.StealthPickupObjectPickedUp->Id;
        // Unknown ids are ignored and sets drop repeats, so equal sizes in OnTick mean that
        // everything placed is taken.
        if (_placed.contains(id)) _taken.insert(id);
    } else {
        MissionRules::OnMessage(message, sender);
    }
}

void StealthRules::OnTick(float seconds) {
    MissionRules::OnTick(seconds);
    // Before the first pickup is reported both sets are empty, which must not count as a win.
    if (!_placed.empty() && _taken.size() == _placed.size()) Win("BY_SUCCESS");
    if (_waves.AreAllBeaten()) Win("BY_ELIMINATION");
    if (!_match.ending) _waves.Advance(static_cast<float>(_match.elapsed) / MissionTime());
}

} // namespace server::battle
