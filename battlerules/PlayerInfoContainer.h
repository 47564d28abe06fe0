// The team and the capture speed of every vessel, by its view id. The plug-in and every client keep one a level; all
// objectives of the level count their vessels with it.
#pragma once

#include <unordered_map>

constexpr int NoTeam = -1; // of a vessel that nobody has announced, and of a point that nobody owns

class PlayerInfoContainer {
public:
    struct PlayerInfo {
        int Team;
        float CaptureSpeedMultiplier;
    };

    void AddPlayer(int playerId, int team, float captureSpeedMultiplier) {
        _players[playerId] = {team, captureSpeedMultiplier};
    }
    int GetPlayerTeam(int playerId) const {
        auto player = _players.find(playerId);
        return player == _players.end() ? NoTeam : player->second.Team;
    }
    float GetPlayerCaptureSpeed(int playerId) const { return _players.at(playerId).CaptureSpeedMultiplier; }

private:
    std::unordered_map<int, PlayerInfo> _players;
};

// The same for the escorted object, which only asks for teams.
class PlayerInfoContainerEscort {
public:
    void AddPlayer(int playerId, int team) { _teams[playerId] = team; }
    bool HasPlayer(int playerId) const { return _teams.contains(playerId); }
    int GetPlayerTeam(int playerId) const { return _teams.at(playerId); }

private:
    std::unordered_map<int, int> _teams;
};
