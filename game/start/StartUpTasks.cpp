/*
 * Each task here does one piece of the start-up and reports its end through OnComplete. Some
 * finish within Run; permissions, the config download, the one-frame delay and the agreement
 * finish later, from a callback or a routine. Those hold a reference to their own task, so that it
 * still exists when the answer comes. Whoever adds a path through a task has to see that it
 * reaches OnComplete, or what waits for the task does not go on.
 */
#include "game/start/StartUpTasks.h"

#include "engine/debug/DebugWindows.h"
#include "engine/platform/Analytics.h"
#include "engine/platform/Device.h"
#include "engine/platform/Permissions.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/WebRequest.h"
#include "engine/templates/Templates.h"
#include "game/analytics/AnalyticsKeys.h"
#include "game/analytics/FlurryIntegration.h"
#include "game/analytics/GameAnalyticsIntegration.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/core/GameSettings.h"
#include "game/core/GraphicsController.h"
#include "game/core/SoundUtilities.h"
#include "game/core/UpdateProvider.h"
#include "game/kit/framework/Gui.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/notifications/PushNotificationsDispatcher.h"
#include "game/services/BundleManager.h"
#include "game/start/AgreementPopup.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/PlayerIdentity.h"

#include <imgui/imgui.h>

namespace Preferences = engine::Preferences;

namespace Keldrath {

template <class T> static Ref<T> ServiceOf() { return ContainerHolder::Get().Resolve<T>(); }

void TaskAskForPermissions::Run() {
    // The answer itself is ignored: the start goes on whether the permission was given or refused.
    auto onAnswer = [self = Ref<Task>(this)](const Map<String, bool>&) { self->OnComplete(*self); };
    engine::Permissions::Instance().Ask(List<String>({"notifications"}), onAnswer);
}

void TaskSetupSerialization::Run() {
    if (ServiceOf<Config>()->UseJsonSerialization) Serializer::SetTextMode();
    OnComplete(*this);
}

// ---- analytics

static constexpr const char* FirstLaunchKey = "WasFirstLaunch";

void TaskInitGameStatistics::Run() {
    ServiceOf<GameAnalyticsIntegration>()->Initialize();
    ServiceOf<FlurryIntegration>()->Initialize();
    ServiceOf<BundleManager>()->OnFetched.Subscribe(&GameStatistics::OnBundleLoaded);
    // The task does not wait for this routine, so a slow Flurry cannot hold up the start.
    if (Preferences::Int(FirstLaunchKey) == 0) ServiceOf<UpdateProvider>()->StartRoutine(WaitInitialize());
    OnComplete(*this);
}

engine::Routine TaskInitGameStatistics::WaitInitialize() {
    while (!ServiceOf<FlurryIntegration>()->Initialized) co_await engine::EndOfFrame();
    GameStatistics::OnFirstGameLaunch();
    // Written only after the event was reported, so a launch that ends before Flurry is ready
    // counts as the first one again next time.
    Preferences::SetInt(FirstLaunchKey, 1);
}

void TaskInitAppsFlyer::Run() {
    engine::Attribution::Instance().Start(AnalyticsKeys::Shipped().Attribution);
    OnComplete(*this);
}

// ---- settings from the server

void TaskLoadConfig::Run() {
    if (engine::Device::IsDebug || engine::Device::IsEditor)
        OnComplete(*this);
    else
        ServiceOf<UpdateProvider>()->StartRoutine(Load());
}

engine::Routine TaskLoadConfig::Load() {
    constexpr float LongestWait = 5; // seconds
    // A member coroutine keeps only a bare `this`, so this reference holds the task alive across
    // the wait.
    Ref<TaskLoadConfig> self(this);
    auto config = ServiceOf<Config>();
    // The version follows "/config" directly: a base ending in "/api" and version 1.2 give a name
    // ending in "/config1.2.json".
    String address = Format("{}{}.json", config->DynamicURL.Replace("/api", "/config"), engine::Device::Version);
    auto request = engine::WebRequest::Get(address);
    request->Timeout = LongestWait;
    request->Send();
    co_await request;
    // A timeout, another status or a text that cannot be merged are only logged, and all of them
    // go on to OnComplete. The game can start without this server, at most about five seconds
    // later.
    if (request->State() == engine::WebState::Finished && request->Status() == 200) {
        try {
            config->MergeWith(String(request->Body().Text()));
        } catch (const std::exception& error) {
            Log::Warning("Unable to merge config. Using default. {}", error.what());
        }
    } else {
        Log::Info("Can't load congig from server - using default");
    }
    OnComplete(*this);
}

// ---- the rest

void TaskCreateImmortal::Run() {
    Ref<engine::Object> object;
    if (_fromResources) {
        auto stored = engine::Templates::Load(Format("Singleton/{}", _type.Name()));
        // A missing template throws, so the task does not complete and no half-made object is left
        // behind.
        if (!stored) throw Error(fmt::format("Cannot find singleton: {}", _type.Name()));
        object = stored->Copy();
        object->SetName(_type.FullName());
    } else {
        object = engine::Object::Create(_type.FullName());
        object->AddComponent(_type);
    }
    object->KeepAcrossScenes();
    OnComplete(*this);
}

void TaskStateMigration::Run() {
    // Only an empty secret is filled, so a player who has one keeps it.
    if (ServiceOf<PlayerIdentity>()->Secret().IsNullOrEmpty()) SharedLogicCommand::PlayerIdentity::GenerateSecret();
    OnComplete(*this);
}

void TaskInitFriends::Run() {
    ContainerHolder::Get().Resolve<EngineFriendsClient>();
    OnComplete(*this);
}

void TaskDelayOneFrame::Run() {
    // The task is passed as a parameter because a coroutine copies its parameters into its own
    // frame, whereas captures stay in the lambda object. Having no captures, the lambda can be
    // static.
    static constexpr auto wait = [](Ref<TaskDelayOneFrame> task) -> engine::Routine {
        co_await engine::NextFrame();
        task->OnComplete(*task);
    };
    ServiceOf<UpdateProvider>()->StartRoutine(wait(this));
}

// The debug window is the only place so far where the richness of the scenery can be chosen.
static void DrawGraphicsWindow() {
    GameSettings& settings = GameSettings::Settings();
    // ImGui writes into these copies, and a setting is applied only in the frame in which its
    // slider reports a change.
    int scenery = settings.GraphicsLevel.AppliedValue(), quality = settings.QualityLevel.AppliedValue();
    if (ImGui::SliderInt("Scenery", &scenery, 0, 2)) settings.GraphicsLevel.Apply(scenery);
    if (ImGui::SliderInt("Quality", &quality, 0, 3)) ServiceOf<GraphicsController>()->ApplyGraphicSettings(quality);
}

void TaskInitScene::Run() {
    ControlsUtilities::LoadSettings();
    SoundUtilities::LoadSettings();
    ServiceOf<GraphicsController>()->ApplyGraphicSettings(GameSettings::Settings().QualityLevel.AppliedValue());
    ServiceOf<PushNotificationsDispatcher>();
    engine::DebugWindows::Add("Graphics", &DrawGraphicsWindow);
    OnComplete(*this);
}

void TaskShowAgreementPopup::Run() {
    // Any value but 0 counts as accepted, and the task completes without a popup. Otherwise it
    // stays open until the player accepts.
    if (Preferences::Int(AcceptedKey) != 0) return OnComplete(*this);
    auto popup = ServiceOf<Gui>()->Show<AgreementPopup>(GuiScreenType::Dialog);
    popup->OnAccepted.Subscribe([self = Ref<Task>(this)] {
        Preferences::SetInt(AcceptedKey, 1);
        GameStatistics::OnAgreementClick();
        ServiceOf<Gui>()->Close<AgreementPopup>();
        self->OnComplete(*self);
    });
}

} // namespace Keldrath
