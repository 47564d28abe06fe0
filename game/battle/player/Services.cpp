/*
 * Registers the ship slots and the reward tracker as engine singletons, with the same arguments,
 * in the given container.
 */
#include "game/battle/player/Services.h"

#include "game/battle/player/PlayerShipSlots.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/core/ContainerExtensions.h"

void participants::RegisterServices(Container& container) {
    RegisterEngineSingleton<PlayerShipSlots>(container, "", true);
    RegisterEngineSingleton<RewardTracker>(container, "", true);
}
