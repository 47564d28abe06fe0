#include "game/battle/match/Services.h"

#include "game/battle/match/BattleResults.h"
#include "game/core/ContainerExtensions.h"

void battlematch::RegisterServices(Container& container) {
    RegisterEngineSingleton<BattleResults>(container, "", true);
}
