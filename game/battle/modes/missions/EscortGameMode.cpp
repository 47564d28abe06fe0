#include "game/battle/modes/missions/EscortGameMode.h"

COMPONENT(EscortGameMode, BASE(ObjectiveGameMode))

void EscortGameMode::OnStarted() {
    ObjectiveGameMode::OnStarted();
    LoadPanel("UIEscortGameModePanel");
}
