#include "game/battle/modes/missions/StealthGameMode.h"

COMPONENT(StealthGameMode, BASE(ObjectiveGameMode))

void StealthGameMode::OnStarted() {
    ObjectiveGameMode::OnStarted();
    LoadPanel("UIStealthGameModePanel");
}
