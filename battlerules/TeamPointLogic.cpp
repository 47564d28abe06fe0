/*
 * Keeps the list of vessels inside a point and the number of each team in step. Adding or removing
 * an announced vessel adjusts its team's count and then lets the derived class update its state at
 * once. Teams are looked up in the container at that moment, so it must be set first.
 */
#include "battlerules/TeamPointLogic.h"

#include <algorithm>

void TeamPointLogic::Count(int playerId, int change) {
    int team = TeamOf(playerId);
    // Other team numbers would index outside the array of two.
    if (team == 0 || team == 1) _teamPlayerCount[static_cast<size_t>(team)] += change;
}

void TeamPointLogic::AddPlayer(int playerId) {
    if (std::ranges::find(_players, playerId) != _players.end()) return; // whoever had it before has reported it
    _players.push_back(playerId);
    if (TeamOf(playerId) < 0) return;
    Count(playerId, 1);
    UpdateTeamAndTimer();
}

void TeamPointLogic::RemovePlayer(int playerId) {
    auto player = std::ranges::find(_players, playerId);
    if (player == _players.end()) return; // the plug-in's list has dropped it already
    _players.erase(player);
    if (TeamOf(playerId) < 0) return;
    Count(playerId, -1);
    UpdateTeamAndTimer();
}

void TeamPointLogic::SetPlayerIds(std::span<const int> playerIds) {
    _players.assign(playerIds.begin(), playerIds.end());
    // Counted afresh, so nothing of the old list remains in the numbers.
    _teamPlayerCount = {};
    for (int playerId : _players) Count(playerId, 1);
}
