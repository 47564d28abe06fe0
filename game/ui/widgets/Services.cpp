#include "game/ui/widgets/Services.h"

#include "game/core/ContainerExtensions.h"
#include "game/ui/preview/CameraStack.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"
#include "game/ui/widgets/SpritesDatabase.h"

void widgets::RegisterServices(Container& container) {
    RegisterEngineSingleton<SpritesDatabase>(container, "", true);
    RegisterEngineSingleton<ChestsRewardVisualizer>(container, "", true);
    RegisterEngineSingleton<CameraStack>(container, "", true);
}
