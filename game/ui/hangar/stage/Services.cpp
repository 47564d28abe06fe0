#include "game/ui/hangar/stage/Services.h"

#include "game/battle/vessels/ZYV_ShipConstructor.h"
#include "game/core/ContainerExtensions.h"
#include "game/ui/hangar/stage/SubmarineCameraSwitcher.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

void hangarstage::RegisterServices(Container& container) {
    RegisterEngineSingleton<SubmarineCameraSwitcher>(container, "", true);
    RegisterEngineSingleton<SubmarineCustomizationBehaviour>(container, "", true);
    RegisterEngineSingleton<ChestsRewardVisualizer>(container, "", true);
    RegisterEngineSingleton<ZYV_ShipConstructor>(container, "", true);
}
