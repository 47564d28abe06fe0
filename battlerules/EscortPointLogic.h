// The rules of the escorted object: it travels its path from 0 to 1 while vessels of the escorting team are with it,
// after a short delay. Runs in the plug-in, and on clients between its reports.
#pragma once

#include "battlerules/PlayerInfoContainer.h"

#include <span>
#include <vector>

class EscortPointLogic {
public:
    void SetPlayerInfoContainer(const PlayerInfoContainerEscort& container) { _playerInfoContainer = &container; }
    void AddPlayer(int playerId);
    void RemovePlayer(int playerId);
    void SetPlayerIds(std::span<const int> playerIds);
    const std::vector<int>& GetPlayerIds() const { return _players; }
    void SetProgress(float value) { TotalProgress = value; }
    void Update(float step); // percent of the path: seconds × 100 ÷ mission time

    float TotalProgress = 0;
    const int OwnerTeam = 0;

private:
    int Counted(int playerId) const;

    std::vector<int> _players; // in the order in which they came
    int _teamPlayerCount = 0;  // of OwnerTeam
    const PlayerInfoContainerEscort* _playerInfoContainer = nullptr;
    float _timeInside = 0; // in steps
};
