// The team battle: two teams fight until the plug-in ends the match, and the higher score wins. A box holds the player
// until all have loaded. The capture and grab modes are team battles with objectives, and derive from it.
#pragma once

#include "game/battle/match/PluginGameMode.h"

namespace Keldrath {
class MessageBoxScreen;
}

class TdmGameMode : public PluginGameMode {
public:
    bool IsInitialized() const override { return !_waitingForPlayerMessage; }
    int GetTeamScore(int teamIndex) const override { return teamIndex == 0 ? Team0Score : Team1Score; }
    void CallRegisterPlayerLoaded() override;

    // A player without a team counts as one of team 1.
    static MatchResult ResultFor(std::optional<int> team, int team0Score, int team1Score);

protected:
    void OnStarted() override;
    void OnDestroyed() override;
    void OnServerMessage(const ServerMessage& message) override;
    virtual void BeginMatch(bool tutorial);

    int Team0Score = 0, Team1Score = 0;
    int TotalPlayers = 0;

private:
    void CloseWaitingBox();
    void TakeScores(int team0Score, int team1Score);

    Ref<Keldrath::MessageBoxScreen> _waitingForPlayerMessage;
};
