#include "game/start/Initializer.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "game/core/InitableMonoBehaviour.h"
#include "game/core/switches/DebugParameters.h"
#include "game/devtools/DebugProbes.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/services/IMessageBoxes.h"
#include "game/services/gameserver/RequestQueueEventProcessor.h"
#include "game/services/storage/FullDisk.h"
#include "game/services/texts/ILocalization.h"
#include "game/social/signin/TaskInitSocials.h"
#include "game/start/ErrorsHandler.h"
#include "game/start/FreezeChecker.h"
#include "game/start/GuestFiles.h"
#include "game/start/Launch.h"
#include "game/start/StartUpTasks.h"
#include "game/start/StatisticsCounter.h"
#include "game/start/TaskInitDependencyInjection.h"
#include "game/start/TaskInitUserProfile.h"
#include "game/ui/results/MenuLoadedTracker.h"
#include "sharedlogic/engine/SharedLogicException.h"

namespace Keldrath {

static Ref<TaskQueue> startUp;
static const engine::AppPart initializerPart("start-up", nullptr, [] {
    startUp = nullptr;
    Initializer::InitCompleted = false;
});

void Initializer::Listen() { engine::App::OnBeforeFirstScene.Subscribe(&Initializer::InitOnLevelLoad); }

void Initializer::InitOnLevelLoad(const String& scene) {
    if (!scene.Contains("hangar") && !scene.Contains("initScene")) return;
    Log::Info("Initializer");
    DebugParameters::Initialize();
    engine::App::KeepAwake = true;
    engine::Time::TargetRate = 30;
    startUp = StartUpQueue();
    startUp->OnQueueComplete.Subscribe([] {
        InitCompleted = true;
        GameInitState::Complete();
    });
    startUp->OnQueueFailed.Subscribe(&Initializer::OnFailed);
    startUp->RunQueue();
}

Ref<TaskQueue> Initializer::StartUpQueue() {
    auto queue = New<TaskQueue>();
    queue->AddTask(New<TaskInitDependencyInjection>());
    queue->AddTask(New<TaskAskForPermissions>());
    queue->AddTask(New<TaskSetupSerialization>());
    queue->AddTask(New<TaskInitGameStatistics>());
    queue->AddTask(New<TaskInitAppsFlyer>());
    queue->AddTask(New<TaskLoadConfig>());
    queue->AddTask(TaskCreateImmortal::Of<RequestQueueEventProcessor>()); // before the first request can fail
    queue->AddTask(New<Hasquell::TaskInitUserProfile>());
    queue->AddTask(New<TaskStateMigration>());
    queue->AddTask(New<TaskPresetPlayer>(Preset));
    queue->AddTask(New<TaskInitFriends>());
    queue->AddTask(New<TaskDelayOneFrame>());
    queue->AddTask(TaskCreateImmortal::Of<DebugSendFeedback>());
    queue->AddTask(TaskCreateImmortal::Of<FreezeChecker>());
    queue->AddTask(TaskCreateImmortal::Of<ErrorsHandler>());
    queue->AddTask(TaskCreateImmortal::Of<MenuLoadedTracker>());
    queue->AddTask(TaskCreateImmortal::Of<DebugShowQuests>());
    queue->AddTask(TaskCreateImmortal::Of<StatisticsCounter>());
    queue->AddTask(New<TaskInitScene>());
    queue->AddTask(New<TaskInitSocials>());
    queue->AddTask(New<TaskShowAgreementPopup>());
    return queue;
}

void Initializer::OnFailed(Task&, const std::exception& error) {
    bool isHostSilent = dynamic_cast<const HostIsSilent*>(&error);
    Log::Write(isHostSilent ? LogKind::Warning : LogKind::Error, Format("Initialization failed: {}", error.what()));
    Container& container = ContainerHolder::Get();
    auto texts = container.Resolve<ILocalization>();
    auto boxes = container.Resolve<IMessageBoxes>();
    if (!texts || !boxes || FullDisk::TellPlayer()) return;
    if (isHostSilent) {
        MessageBoxScreen::Show({.Caption = texts->Get("SystemConnectionProblemCaption"),
                                .Description = String(error.what()),
                                .ButtonALabel = texts->Get("SystemConnectionProblemRetry"),
                                .ButtonBLabel = texts->Get("common_exit"),
                                .ButtonAAction = [] { engine::App::Quit(Launch::StartAgain); },
                                .ButtonBAction = [] { engine::App::Quit(); }});
        return;
    }
    bool isNewer = dynamic_cast<const NewerProfileError*>(&error);
    boxes->Show({.Caption = texts->Get(isNewer ? "SystemErrorWrongVersionCaption" : "SystemErrorException"),
                 .Description = isNewer ? texts->Get("SystemErrorWrongVersionAndroid") : String(error.what()),
                 .ButtonALabel = texts->Get("OK"),
                 .ButtonAAction = [] { engine::App::Quit(); }});
}

} // namespace Keldrath
