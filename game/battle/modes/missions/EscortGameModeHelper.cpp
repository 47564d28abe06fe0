/*
 * Spawns the special ship under FatherShipRoot, on the master client only.
 */
#include "game/battle/modes/missions/EscortGameModeHelper.h"

#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "sharedlogic/tables/BattleDefs.h"

COMPONENT(EscortGameModeHelper, BASE(SpecialShipHelper), FIELD(FatherShipRoot), FIELD(_lvl))

void EscortGameModeHelper::MissionStart() {
    if (!MultiplayerUtilities::IsMasterClient()) return;
    // A mission without a special ship row spawns nothing. The master's own player must exist by
    // now, since its team becomes the ship's.
    if (Ref<S::CampaignBotsDef> row = SpecialShipRow())
        SpawnShip(*row, _lvl, PlayerController::GlobalPlayer->GetTeam(), *FatherShipRoot);
}
