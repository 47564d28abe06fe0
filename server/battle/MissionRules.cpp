/*
 * Passes the master's wave reports on, books points for dead enemies and declares defeat once no
 * player can sail on. Modes that run this tick before their own checks let such a defeat outrank a
 * victory in the same tick, because the first ending stands.
 */
#include "server/battle/MissionRules.h"

namespace server::battle {

void MissionRules::OnMessage(const ClientMessage& message, const rooms::Player& sender) {
    if (sender != _match.room.Master()) return;
    if (message.WaveSpawned) _waves.OnSpawned(*message.WaveSpawned);
    if (message.CampaignMissionInfo) {
        // Without marks the waves get an empty list, not a null one.
        const List<float>& marks = message.CampaignMissionInfo->WavesProgress;
        _waves.SetMarks(marks ? marks : List<float>());
    }
}

void MissionRules::OnTick(float seconds) {
    _waves.OnTick(seconds);
    // Not "BY_ELIMINATION": clients take that for a victory.
    if (_match.ArePlayersOut()) Lose("BY_DEFEAT");
}

void MissionRules::OnDeathScore(const Vessel& vessel, int points) {
    if (vessel.team == 1) _match.scores[0] += points;
}

bool MissionRules::IsShipLost() const {
    auto ship = _match.vessels.find(SpecialShip);
    // A ship that nobody has reported yet is not lost.
    return ship != _match.vessels.end() && !_match.IsAlive(ship->second);
}

} // namespace server::battle
