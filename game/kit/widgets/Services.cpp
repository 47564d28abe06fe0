/*
 * Registers the sprite database and the camera stack as engine singletons in the container it is
 * given.
 */
#include "game/kit/widgets/Services.h"

#include "game/core/ContainerExtensions.h"
#include "game/kit/framework/CameraStack.h"
#include "game/kit/widgets/SpritesDatabase.h"

void widgets::RegisterServices(Container& container) {
    RegisterEngineSingleton<SpritesDatabase>(container, "", true);
    RegisterEngineSingleton<CameraStack>(container, "", true);
}
