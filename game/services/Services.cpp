/*
 * Registers the services under their concrete classes and, where others ask for a base class or an
 * interface, adds an AnswerWith that leads from that name to the class. Code that wants an
 * ICommandRunner thus gets the CommandProcessor without knowing it. ConfigureLogBehaviour is the
 * one service that is also resolved here.
 */
#include "game/services/Services.h"

#include "game/core/ContainerExtensions.h"
#include "game/services/BundleManager.h"
#include "game/services/InternetReachabilityDI.h"
#include "game/services/VelkarisConfig.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/gameserver/NetworkState.h"
#include "game/services/gameserver/PlayerProfileClient.h"
#include "game/services/inbox/ServerMessagesHandler.h"
#include "game/services/log/ConfigureLogBehaviour.h"
#include "game/services/texts/GameLocalizationData.h"

void services::RegisterServices(Container& container) {
    RegisterEngineScriptableObject<VelkarisConfig>(container);
    AnswerWith<Config, VelkarisConfig>(container);

    RegisterEngineSingleton<SharedTime>(container, "", true);
    RegisterEngineSingleton<NetworkState>(container, "", true);
    RegisterEngineSingleton<CommandProcessor>(container, "", true);
    RegisterEngineSingleton<BundleManager>(container, "", true);
    RegisterEngineSingleton<ConfigureLogBehaviour>(container, "", true);
    container.Resolve<ConfigureLogBehaviour>(); // nobody asks for it, but loggers write from the start
    RegisterEngineSingleton<ServerMessagesHandler>(container, "", true);
    // No AnswerWith follows for IInternetReachability: the component registers itself under that
    // name in OnStarted.
    RegisterEngineSingleton<InternetReachabilityDI>(container, "", true);
    AnswerWith<ITimeProvider, SharedTime>(container);
    AnswerWith<ICommandRunner, CommandProcessor>(container);

    // The queue has its own static access function, so the container calls that instead of making
    // a queue itself.
    container.RegisterCustom<RequestQueue>(&RequestQueue::Instance);
    AnswerWith<IPlayerIdProvider, RequestQueue>(container);

    container.RegisterSingleton<GameLocalizationData>();
    AnswerWith<LocalizationData, GameLocalizationData>(container);
    AnswerWith<ILocalization, GameLocalizationData>(container);

    container.RegisterSingleton<PlayerProfileClient>();
    AnswerWith<IProfileStorageCallback, PlayerProfileClient>(container);
}
