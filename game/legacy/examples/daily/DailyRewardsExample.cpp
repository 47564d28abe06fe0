/*
 * Starts the daily rewards' example when its scene is the first to load. Unlike the chests, it has
 * no driver component: a static hook compares the scene's name and calls the harness directly. The
 * first task installs the tables, the example's game, its clock and the list; the second builds
 * the player over those tables.
 */
#include "game/legacy/examples/daily/DailyRewardsExample.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "game/legacy/examples/Harness.h"
#include "game/legacy/examples/daily/DailyRewardsExampleGame.h"
#include "game/legacy/examples/daily/SharedTimeHack.h"
#include "game/legacy/examples/daily/UiDailyRewards.h"

COMPONENT(DailyRewardsDefinitionsContainer)

DailyRewardsTestDefinitions::DailyRewardsTestDefinitions() {
    // Passing the map as well lets code look a row up by id in the set itself.
    Table(DailyRewardDefs, "DailyRewards", DailyRewardDefDict);
    Table(ChestRewardsDefs, "ChestRewards", ChestRewardsDefsDict);
}

namespace TavrinLib::DailyRewards {

static const engine::AppPart dailyRewardsExamplePart(
    "daily rewards example", [] { engine::App::OnBeforeFirstScene.Subscribe(&Initializer::Init); },
    [] { Initializer::InitCompleted = false; });

struct TaskInitDependencyInjection : Task {
    void Run() override {
        Container& container = Harness::InstallServices<DailyRewardsDefinitionsContainer>();
        RegisterEngineSingleton<DailyRewardsExampleGame>(container, "", true);
        AnswerWith<IDailyRewardsConcreteGameInterface, DailyRewardsExampleGame>(container);
        RegisterEngineSingleton<SharedTimeHack>(container, "", true);
        // InstallServices has already registered the plain SharedTime; this makes requests for it
        // reach the example's clock instead.
        AnswerWith<SharedTime, SharedTimeHack>(container);
        RegisterEngineSingleton<UiDailyRewards>(container, "", true);
        OnComplete(*this);
    }
};

struct TaskInitScene : Task {
    void Run() override {
        // The defaults apply: a fresh profile and all module types.
        Harness::InstallPlayer<DailyRewardsDefinitionsContainer>();
        OnComplete(*this);
    }
};

void Initializer::Init(const String& scene) {
    // The hook runs for other scenes too, and must leave their container and services untouched.
    if (scene != "DailyRewardsExample") return;
    Harness::Start(New<TaskInitDependencyInjection>(), New<TaskInitScene>(), [] { InitCompleted = true; });
}

} // namespace TavrinLib::DailyRewards
