/*
 * Destroys its object on creation if the room's difficulty is below _from; an equal one keeps it.
 */
#include "game/battle/modes/missions/HarderMissionsOnly.h"

#include "game/battle/modes/missions/MissionGameMode.h"
#include "sharedlogic/tables/BattleDefs.h"

COMPONENT(HarderMissionsOnly, FIELD(_from))

void HarderMissionsOnly::OnCreated() {
    if (MissionGameMode::RoomsMission()->Difficulty < _from) Owner().Destroy();
}
