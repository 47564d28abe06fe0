// Capture the point: a team battle in which the level's zones are on, and the plug-in scores those that a team owns.
#pragma once

#include "game/battle/match/TdmGameMode.h"

class CtpGameMode : public TdmGameMode {
protected:
    void OnStarted() override;
};
