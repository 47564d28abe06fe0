// A skirmish in which one wave brings the special ship, the boss. Sinking it wins at once.
#pragma once

#include "game/battle/modes/missions/SkirmishGameMode.h"

class BossfightGameMode : public SkirmishGameMode {
protected:
    bool IsVictory(const String& battleEndType) const override;
};
