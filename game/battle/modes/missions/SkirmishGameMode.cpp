/*
 * Counts the mission as won only when it ended by elimination, in upper or lower case, and binds
 * its panel to this mode.
 */
#include "game/battle/modes/missions/SkirmishGameMode.h"

#include "game/battle/hud/modes/UISkirmishGameModePanel.h"

COMPONENT(SkirmishGameMode, BASE(WaveBasedGameMode))

bool SkirmishGameMode::IsVictory(const String& battleEndType) const {
    return battleEndType.ToUpper() == "BY_ELIMINATION";
}

void SkirmishGameMode::LoadUiPanel() {
    LoadPanel("UISkirmishGameModePanel")->Find<UISkirmishGameModePanel>()->Init(this);
}
