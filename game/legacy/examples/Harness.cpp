#include "game/legacy/examples/Harness.h"

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "game/core/Services.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/services/storage/SQLiteStorage.h"
#include "game/services/texts/LocalizationData.h"
#include "game/ui/framework/NotificationGui.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"
#include "game/ui/widgets/SpritesDatabase.h"

void Harness::Start(TaskQueue& queue, Ref<Task> services, Ref<Task> scene) {
    engine::App::KeepAwake = true;
    engine::Time::TargetRate = 30;
    queue.OnQueueFailed.Subscribe(
        [](Task&, const std::exception& error) { Log::Error("Initialization failed: {}", error.what()); });
    queue.AddTask(std::move(services));
    queue.AddTask(std::move(scene));
    queue.RunQueue();
}

Container& Harness::InstallServices() {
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
    container.RegisterInstance<IStorage>(New<SQLiteStorage::Storage>(":memory:"));
    return container;
}

void Harness::UseSharedLogic(const Ref<SharedLogicHost>& logic) {
    logic->OnLogMessage.Subscribe([](const String& message) { Log::Info("SL: {}", message); });
    core::UseSharedLogic(ContainerHolder::Get(), logic);
}

void Harness::Driver::Run(Ref<Task> services, Ref<Task> scene) {
    Owner().KeepAcrossScenes();
    _taskQueue->OnQueueComplete.Subscribe(this, [this] {
        InitCompleted = true;
        OnInitComplete();
    });
    Start(*_taskQueue, std::move(services), std::move(scene));
}
