// The mission that is won by beating all waves in time.
#pragma once

#include "game/battle/modes/missions/WaveBasedGameMode.h"

class SkirmishGameMode : public WaveBasedGameMode {
protected:
    bool IsVictory(const String& battleEndType) const override;
    void LoadUiPanel() override;
};
