// What zones and grab points have in common: who is inside, and how many of each team. Vessels that nobody has
// announced stay in the list and count for no team.
#pragma once

#include "battlerules/PlayerInfoContainer.h"

#include <array>
#include <span>
#include <vector>

class TeamPointLogic {
public:
    virtual ~TeamPointLogic() = default;

    void SetPlayerInfoContainer(const PlayerInfoContainer& container) { _playerInfoContainer = &container; }
    void AddPlayer(int playerId);
    void RemovePlayer(int playerId);
    void SetPlayerIds(std::span<const int> playerIds); // UpdateTeamAndTimer is left to the caller
    const std::vector<int>& GetPlayerIds() const { return _players; }
    virtual void UpdateTeamAndTimer() = 0;

    bool IsConflicting = false; // vessels of both teams are inside

protected:
    int TeamOf(int playerId) const { return _playerInfoContainer->GetPlayerTeam(playerId); }
    bool IsEmpty() const { return _teamPlayerCount[0] < 1 && _teamPlayerCount[1] < 1; }
    bool HasBothTeams() const { return _teamPlayerCount[0] >= 1 && _teamPlayerCount[1] >= 1; }
    int TeamInside() const { return _teamPlayerCount[0] < 1 ? 1 : 0; } // when only one is

    std::vector<int> _players; // in the order in which they came
    const PlayerInfoContainer* _playerInfoContainer = nullptr;

private:
    void Count(int playerId, int change);

    std::array<int, 2> _teamPlayerCount{};
};
