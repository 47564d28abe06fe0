/*
 * Turns the clients' reports of who is with the ship into progress along the path, which ends the
 * mission or, while it still runs, advances the waves. A tick drops vanished occupants and
 * announces changes before it moves the path.
 */
#include "server/battle/EscortRules.h"

namespace server::battle {

void EscortRules::OnMessage(const ClientMessage& message, const rooms::Player& sender) {
    if (!message.EscortObjectPlayerEvent) return MissionRules::OnMessage(message, sender);
    const auto& event = *message.EscortObjectPlayerEvent;
    if (_match.Reported(event.PlayerId, sender)) _escort.Report(event.PlayerId, event.DidEnter);
}

void EscortRules::OnPlayerInfo(const Vessel& vessel) {
    _teams.AddPlayer(vessel.id, vessel.team);
    _escort.Recount();
}

void EscortRules::OnTick(float seconds) {
    MissionRules::OnTick(seconds);
    _escort.DropMissing(_match.room);
    if (_escort.TakeChange())
        _match.stream.Tell(&ServerMessage::EscortObjectPlayersChange, {.PlayerIds = _escort.Ids()});
    // Time goes in as a percentage of the mission time: with 600 seconds, a tick of half a second
    // passes about 0.083.
    if (!_path.GetPlayerIds().empty()) _path.Update(seconds * 100 / MissionTime());
    // The first ending stands, so arriving wins even if the ship is lost in the same tick.
    if (_path.TotalProgress >= 1) Win("BY_SUCCESS");
    if (IsShipLost()) Lose("BY_SHIP_KILL");
    if (!_match.ending) _waves.Advance(_path.TotalProgress);
}

void EscortRules::OnSecond() {
    _match.stream.Update(&ServerMessage::EscortPointProgressUpdate,
                         {.OwnerTeamId = _path.OwnerTeam, .TotalProgress = _path.TotalProgress});
}

} // namespace server::battle
