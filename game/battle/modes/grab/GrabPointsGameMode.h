// A team battle in which points appear in waves and pay the team that grabs them; see GrabPointsController.
#pragma once

#include "game/battle/match/TdmGameMode.h"

class GrabPointsGameMode : public TdmGameMode {
public:
    void CallRegisterPlayerLoaded() override;

protected:
    void BeginMatch(bool tutorial) override;
};
