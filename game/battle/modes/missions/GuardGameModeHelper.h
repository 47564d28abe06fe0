// Puts the ship that the player defends in its place when a guard mission starts.
#pragma once

#include "game/battle/modes/missions/SpecialShipHelper.h"

class GuardGameModeHelper : public SpecialShipHelper {
protected:
    void MissionStart() override { SpawnFatherShip(); }

private:
    void SpawnFatherShip();

    Ref<engine::Transform> _fsSpawnPoint;
    int32_t _fsTeam = 0;
};
