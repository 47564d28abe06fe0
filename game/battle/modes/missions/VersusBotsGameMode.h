// What survival and the missions share: the players are team 0 and the only ones with a score, and the client brings
// the waves of bots that the plug-in asks for.
#pragma once

#include "game/battle/match/PluginGameMode.h"

class Definitions;

class VersusBotsGameMode : public PluginGameMode {
public:
    static constexpr int BOT_PHOTON_VIEWID = 500; // of a match's first bot; ids are never used again

    int GetTeamScore(int teamIndex) const override { return teamIndex == 0 ? PlayerScore : 0; }

protected:
    void OnServerMessage(const ServerMessage& message) override;
    virtual void BeginMatch() = 0;
    virtual void OnBotsWaveRequest(int wave) = 0;
    virtual void OnFinishMatchServerMessage(const VelkarisPlugin::DataTypes::FinishMatch& message) = 0;

    int TakeBotViewId() { return _botPhotonViewId++; }
    // The bots must be in the room's tables by now; the plug-in makes their vessels.
    static void ReportWave(const List<int32_t>& viewIds, const List<int32_t>& teams);

    int PlayerScore = 0;
    int _botPhotonViewId = BOT_PHOTON_VIEWID;
    Service<Definitions> _defs;

private:
    void TakeScore(int score);
};
