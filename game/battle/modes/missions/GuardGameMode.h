// The mission in which the player defends a ship that lies still: won by beating all waves, or by holding out.
#pragma once

#include "game/battle/modes/missions/WaveBasedGameMode.h"

class GuardGameMode : public WaveBasedGameMode {
protected:
    bool IsVictory(const String& battleEndType) const override;
};
