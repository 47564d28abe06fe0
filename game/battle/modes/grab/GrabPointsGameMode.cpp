/*
 * Adds log lines to the loading and the start of a team battle, and leaves the work to
 * TdmGameMode.
 */
#include "game/battle/modes/grab/GrabPointsGameMode.h"

COMPONENT(GrabPointsGameMode, BASE(TdmGameMode))

void GrabPointsGameMode::CallRegisterPlayerLoaded() {
    Log::Info("GrabPointsGameMode : CallRegisterPlayerLoaded(). MatchIsStarted? {}", MatchIsStarted());
    TdmGameMode::CallRegisterPlayerLoaded();
}

void GrabPointsGameMode::BeginMatch(bool tutorial) {
    TdmGameMode::BeginMatch(tutorial);
    Log::Info("GrabPointsGameMode");
}
