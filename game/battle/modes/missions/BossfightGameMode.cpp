/*
 * Adds BY_SHIP_KILL, in any letter case, to the ends that a skirmish counts as won.
 */
#include "game/battle/modes/missions/BossfightGameMode.h"

COMPONENT(BossfightGameMode, BASE(SkirmishGameMode))

bool BossfightGameMode::IsVictory(const String& battleEndType) const {
    return SkirmishGameMode::IsVictory(battleEndType) || battleEndType.ToUpper() == "BY_SHIP_KILL";
}
