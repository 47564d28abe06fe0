// Puts the escorted ship on the object that travels the route, when an escort mission starts.
#pragma once

#include "game/battle/modes/missions/SpecialShipHelper.h"

class EscortGameModeHelper : public SpecialShipHelper {
protected:
    void MissionStart() override;

private:
    Ref<engine::Transform> FatherShipRoot;
    int32_t _lvl = 1; // the rank that the score table shows
};
