/*
 * Counts two ends as won, in any letter case, and all others as lost.
 */
#include "game/battle/modes/missions/GuardGameMode.h"

COMPONENT(GuardGameMode, BASE(WaveBasedGameMode))

bool GuardGameMode::IsVictory(const String& battleEndType) const {
    String end = battleEndType.ToUpper();
    return end == "BY_ELIMINATION" || end == "BY_TIMER";
}
