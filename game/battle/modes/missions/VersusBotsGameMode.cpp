/*
 * Hands the plug-in's messages to the hooks of the derived modes, and brings each score it reports
 * to the field and the HUD alike.
 */
#include "game/battle/modes/missions/VersusBotsGameMode.h"

#include "game/battle/hud/scores/ScoreUiBehaviour.h"
#include "game/net/rooms/PhotonServerUtils.h"

COMPONENT(VersusBotsGameMode, BASE(PluginGameMode))

void VersusBotsGameMode::OnServerMessage(const ServerMessage& message) {
    // The branches exclude each other: of a message with several parts, only the first in this
    // order is handled.
    if (message.BeginMatch) {
        BeginMatch();
    } else if (message.FinishMatch) {
        // The score goes in before the hook, since survival decides by it whether the result
        // counts.
        TakeScore(message.FinishMatch->Team0Score);
        OnFinishMatchServerMessage(*message.FinishMatch);
    } else if (message.UpdateMatchTimer) {
        TakeScore(message.UpdateMatchTimer->Team0Score);
    } else if (message.BotsWaveRequest) {
        OnBotsWaveRequest(message.BotsWaveRequest->Wave);
    }
}

// The stored result is read from the score table, so that gets the final score too.
void VersusBotsGameMode::TakeScore(int score) {
    PlayerScore = score;
    _scoreUIBehaviour->SetTeamScore(0, score);
}

// The lists run in parallel: entry i of `teams` belongs to entry i of `viewIds`.
void VersusBotsGameMode::ReportWave(const List<int32_t>& viewIds, const List<int32_t>& teams) {
    PhotonServerUtils::Send(&ClientMessage::WaveSpawned,
                            {.Count = viewIds.Count(), .Teams = teams, .PhotonViewIds = viewIds});
}
