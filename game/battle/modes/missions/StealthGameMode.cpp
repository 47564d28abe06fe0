/*
 * Adds a panel and log lines to the objective mission, and leaves the loading and the messages
 * themselves to the base class.
 */
#include "game/battle/modes/missions/StealthGameMode.h"

#include "game/battle/match/MultiplayerUtilities.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(StealthGameMode, BASE(ObjectiveGameMode))

void StealthGameMode::OnStarted() {
    ObjectiveGameMode::OnStarted();
    LoadPanel("UIStealthGameModePanel");
}

void StealthGameMode::CallRegisterPlayerLoaded() {
    Log::Info("StealthGameMode : CallRegisterPlayerLoaded(). MatchIsStarted? {}", MatchIsStarted() ? "True" : "False");
    // The condition guards the log line alone. The base call below runs in each case, also offline
    // and when the match has already started.
    if (!MatchIsStarted() && !MultiplayerUtilities::IsOffline())
        Log::Info("StealthGameMode : SendClientMessage to server - LevelLoaded with RoundTime: {}",
                  CurrentMissionVariationDef()->RoundTime);
    ObjectiveGameMode::CallRegisterPlayerLoaded();
}

void StealthGameMode::OnServerMessage(const ServerMessage& message) {
    if (message.StartMatch) Log::Info("StealthGameMode : message.StartMatch");
    ObjectiveGameMode::OnServerMessage(message);
}
