/*
 * Registers the screen manager and the pop-up queue as engine singletons, each also answering for
 * a more general type, and puts the message boxes behind their interface.
 */
#include "game/kit/framework/Services.h"

#include "game/core/ContainerExtensions.h"
#include "game/kit/framework/ServiceMessageBoxes.h"
#include "game/kit/framework/SubmarineNotificationGui.h"

void framework::RegisterServices(Container& container) {
    RegisterEngineSingleton<Gui>(container, "", true);
    AnswerWith<TavrinLib::UI::IGui, Gui>(container);
    RegisterEngineSingleton<SubmarineNotificationGui>(container, "", true);
    AnswerWith<NotificationGui, SubmarineNotificationGui>(container);
    container.RegisterSingleton<IMessageBoxes, Keldrath::ServiceMessageBoxes>();
}
