/*
 * Adds a panel of its own to the objective mission, and log lines to its loading and wave
 * requests; the base class does the work of those steps.
 */
#include "game/battle/modes/missions/EscortGameMode.h"

COMPONENT(EscortGameMode, BASE(ObjectiveGameMode))

void EscortGameMode::OnStarted() {
    ObjectiveGameMode::OnStarted();
    LoadPanel("UIEscortGameModePanel");
}

void EscortGameMode::CallRegisterPlayerLoaded() {
    Log::Info("EscortGameMode : CallRegisterPlayerLoaded()");
    ObjectiveGameMode::CallRegisterPlayerLoaded();
}

void EscortGameMode::OnBotsWaveRequest(int wave) {
    Log::Info("EscortGameMode : RequestBotsWave {}", wave);
    ObjectiveGameMode::OnBotsWaveRequest(wave);
}
