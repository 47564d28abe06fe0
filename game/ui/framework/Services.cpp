/*
 * Registers the two GUI classes as engine singletons and binds the message box interface to its
 * implementation, for others to resolve from the container.
 */
#include "game/ui/framework/Services.h"

#include "game/core/ContainerExtensions.h"
#include "game/ui/framework/NotificationGui.h"
#include "game/ui/framework/ServiceMessageBoxes.h"

void framework::RegisterServices(Container& container) {
    RegisterEngineSingleton<Gui>(container, "", true);
    RegisterEngineSingleton<NotificationGui>(container, "", true);
    container.RegisterSingleton<IMessageBoxes, Keldrath::ServiceMessageBoxes>();
}
