/*
 * Advances the escorted object while at least one vessel of the owning team is near, and holds it
 * in place otherwise. Adding, removing or replacing vessels keeps a running count of that team, so
 * Update needs only the count; the info container must be set before any of them.
 */
#include "battlerules/EscortPointLogic.h"

#include <algorithm>

namespace {
constexpr float EscortDelay = 2; // percent of the path
}

int EscortPointLogic::Counted(int playerId) const {
    // HasPlayer comes first because GetPlayerTeam throws for an unknown id.
    return _playerInfoContainer->HasPlayer(playerId) && _playerInfoContainer->GetPlayerTeam(playerId) == OwnerTeam;
}

void EscortPointLogic::AddPlayer(int playerId) {
    _players.push_back(playerId);
    _teamPlayerCount += Counted(playerId);
}

void EscortPointLogic::RemovePlayer(int playerId) {
    auto player = std::ranges::find(_players, playerId);
    if (player == _players.end()) return; // the plug-in's list has dropped it already
    _players.erase(player);
    _teamPlayerCount -= Counted(playerId);
}

void EscortPointLogic::SetPlayerIds(std::span<const int> playerIds) {
    _players.assign(playerIds.begin(), playerIds.end());
    _teamPlayerCount = 0;
    for (int playerId : _players) _teamPlayerCount += Counted(playerId);
}

void EscortPointLogic::Update(float step) {
    if (_teamPlayerCount < 1) {
        // Leaving starts the delay again, but the progress made stays.
        _timeInside = 0;
        return;
    }
    _timeInside += step;
    // With steps of 1 the first two only use up the delay; the third brings the time to 3 and
    // moves the object by 0.01.
    if (_timeInside > EscortDelay) TotalProgress = std::clamp(TotalProgress + step / 100, 0.0f, 1.0f);
}
