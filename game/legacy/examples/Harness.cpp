/*
 * Builds the container that an example runs in and starts the example as a queue of two tasks.
 * InstallServices replaces the global container, and UseSharedLogic later adds the logic's modules
 * to whichever container is global then, so the services have to come first. An example gets here
 * either through Driver::Run, whose component outlives scene loads, or by calling Start itself.
 */
#include "game/legacy/examples/Harness.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "game/core/Services.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/storage/SQLiteStorage.h"
#include "game/services/texts/LocalizationData.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

static Ref<TaskQueue> exampleStartUp; // kept, since a step may wait for a server
static const engine::AppPart harnessPart("example", nullptr, [] { exampleStartUp = nullptr; });

void Harness::Start(Ref<Task> services, Ref<Task> scene, std::function<void()> onComplete) {
    engine::App::KeepAwake = true;
    engine::Time::TargetRate = 30;
    exampleStartUp = New<TaskQueue>();
    // Both handlers are subscribed before RunQueue, because a task may complete inside its own
    // Run; the whole queue can then be over before RunQueue returns, and a later subscriber would
    // miss it.
    if (onComplete) exampleStartUp->OnQueueComplete.Subscribe(std::move(onComplete));
    exampleStartUp->OnQueueFailed.Subscribe(
        [](Task&, const std::exception& error) { Log::Error("Initialization failed: {}", error.what()); });
    exampleStartUp->AddTask(std::move(services));
    exampleStartUp->AddTask(std::move(scene));
    exampleStartUp->RunQueue();
}

Container& Harness::InstallServices() {
    // The new container becomes the global one before it is filled, so code that goes through
    // ContainerHolder during the registrations already reaches this one.
    ContainerHolder::Set(New<Container>());
    Container& container = ContainerHolder::Get();
    container.IgnoreResolveErrors = true;
    container.OnErrorLog.Subscribe([](const String& text) { Log::Error(text); });
    core::RegisterServices(container); // the update provider, the game's tables and texts
    RegisterEngineSingleton<CommandProcessor>(container, "", true);
    AnswerWith<ICommandRunner, CommandProcessor>(container);
    container.RegisterSingleton<LocalizationData>();
    AnswerWith<ILocalization, LocalizationData>(container);
    RegisterEngineSingleton<SharedTime>(container, "", true);
    RegisterEngineSingleton<ChestsRewardVisualizer>(container, "", true);
    RegisterEngineSingleton<SpritesDatabase>(container, "", true);
    RegisterEngineSingleton<Gui>(container, "", true);
    RegisterEngineSingleton<NotificationGui>(container, "", true);

    auto config = New<Config>();
    config->UseLocalState = true;
    container.RegisterInstance<Config>(config);
    // SQLite takes ":memory:" as a database without a file, which is gone once its connection
    // closes.
    container.RegisterInstance<IStorage>(New<SQLiteStorage::Storage>(":memory:"));
    return container;
}

void Harness::UseSharedLogic(const Ref<SharedLogicHost>& logic) {
    logic->OnLogMessage.Subscribe([](const String& message) { Log::Info("SL: {}", message); });
    core::UseSharedLogic(ContainerHolder::Get(), logic);
}

void Harness::Driver::Run(Ref<Task> services, Ref<Task> scene) {
    Owner().KeepAcrossScenes();
    auto complete = [this] {
        // The flag is set before the event goes out: a listener that reads it sees true, and code
        // that comes too late for the event can check the flag instead.
        InitCompleted = true;
        OnInitComplete();
    };
    Start(std::move(services), std::move(scene), Bound(this, complete));
}
