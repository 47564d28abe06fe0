/*
 * Spawns the defended ship at its spawn point, on the master client only, with the team set in the
 * level and the highest boat level of its table row.
 */
#include "game/battle/modes/missions/GuardGameModeHelper.h"

#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/modes/missions/WaveBasedGameMode.h"
#include "sharedlogic/tables/BattleDefs.h"

COMPONENT(GuardGameModeHelper, BASE(SpecialShipHelper), FIELD(_fsSpawnPoint), FIELD(_fsTeam))

void GuardGameModeHelper::SpawnFatherShip() {
    Log::Info("GuardGameModeHelper : SpawnFatherShip. _gameModeBase: {}", _gameModeBase->ClassName());
    if (!MultiplayerUtilities::IsMasterClient() || !_gameModeBase->Find<WaveBasedGameMode>()) return;
    Ref<S::CampaignBotsDef> row = SpecialShipRow();
    // A missing row is an error here, whereas the escort helper then simply spawns nothing.
    if (!row) throw NullError("The guard mission has no special ship");
    SpawnShip(*row, row->BoatLevelMax, _fsTeam, *_fsSpawnPoint);
}
