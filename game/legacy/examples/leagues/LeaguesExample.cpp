/*
 * Starts the league screen on its own, in two tasks that run when the first scene is the
 * example's. The first task registers the services and starts the servers, and the second asks the
 * server for a profile and installs it as the player. InitCompleted is set after both, and
 * ExampleStage waits for that flag before it shows the screens.
 */
#include "game/legacy/examples/leagues/LeaguesExample.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/platform/Device.h"
#include "game/legacy/examples/Harness.h"
#include "game/legacy/examples/leagues/LeaguesExampleGameInterface.h"
#include "game/legacy/examples/leagues/UiLeagueScreenTabs.h"
#include "game/services/gameserver/RequestQueue.h"

COMPONENT(LeaguesModuleDefinitionsContainer)
DATA(LeaguesExampleConfig, BASE(Config))

LeaguesModuleTestDefinitions::LeaguesModuleTestDefinitions() {
    Table(LeagueDefs, "Leagues");
    Table(LeagueRewardDefs, "LeagueRewards");
    Table(RewardDefs, "ChestRewards");
    Table(RewardPoolDefs, "ChestRewardsPool");
    Table(ChestDefs, "Chests");
    Table(RewardPoolListDefs, "ChestRewardsPoolList");
    Table(SettingDefs, "Settings", SettingDefDict);
}

namespace TavrinLib::Leagues {

COMPONENT(ExampleStage, FIELD(_screens))

static const engine::AppPart leaguesExamplePart(
    "leagues example", [] { engine::App::OnBeforeFirstScene.Subscribe(&Initializer::Init); },
    [] { Initializer::InitCompleted = false; });

struct TaskInitDependencyInjection : Task {
    void Run() override {
        Container& container = Harness::InstallServices<LeaguesModuleDefinitionsContainer>();
        RegisterEngineScriptableObject<LeaguesExampleConfig>(container);
        AnswerWith<Config, LeaguesExampleConfig>(container);
        container.RegisterCustom<RequestQueue>(&RequestQueue::Instance);
        container.RegisterSingleton<LeaguesClient>();
        LeaguesExampleGameInterface::RegisterServices(container);
        RegisterEngineSingleton<UiLeagueScreenTabs>(container, "", true);
        // The servers must be up before this task completes, because the next one sends them a
        // request. They write their address into the Config, so it has to be registered by now.
        if (Initializer::StartServers) Initializer::StartServers(*container.Resolve<Config>());
        OnComplete(*this);
    }
};

// Complete a moment after the server's answer, and never without one.
struct TaskInitScene : Task {
    void Run() override {
        if (engine::Device::IsEditor) Log::Info("Send init request");
        // The callback holds a Ref to the task, since the answer may come after Run has returned.
        auto onAnswer = [self = Ref<TaskInitScene>(this)](const Ref<S::Response>&, const Ref<DataCollection>& data) {
            self->OnRemoteStateLoaded(data->Data);
        };
        ContainerHolder::Get().Resolve<RequestQueue>()->SendRequest(
            "InitRequest", New<S::Request>({.InitRequest = New<S::InitRequest>()}), onAnswer);
    }

    void OnRemoteStateLoaded(const Bytes& profile) {
        constexpr float TimeToSettle = 0.1f; // seconds
        if (engine::Device::IsEditor) Log::Info("OnRemoteStateLoaded");
        // The player is installed before the wait, so the modules have their data by the time the
        // task completes and the screens come on.
        Harness::InstallPlayer<LeaguesModuleDefinitionsContainer>(Serializer::Deserialize<Ref<UserProfile>>(profile));
        ContainerHolder::Get().Resolve<UpdateProvider>()->CallLater(
            TimeToSettle, [self = Ref<TaskInitScene>(this)] { self->OnComplete(*self); });
    }
};

void Initializer::Init(const String& scene) {
    if (scene != "LeaguesExample") return;
    Harness::Start(New<TaskInitDependencyInjection>(), New<TaskInitScene>(), [] { InitCompleted = true; });
}

// Looks at the flag in each frame until it is set, then disables itself, so the screens are
// switched on just once.
void ExampleStage::OnFrame() {
    if (!Initializer::InitCompleted) return;
    _screens->SetActive(true);
    SetEnabled(false);
}

} // namespace TavrinLib::Leagues
