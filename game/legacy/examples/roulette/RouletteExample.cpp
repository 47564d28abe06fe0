/*
 * Names the tables of the example's definitions and starts the box shop in two tasks, first the
 * services, then the player and the screen.
 */
#include "game/legacy/examples/roulette/RouletteExample.h"

#include "game/legacy/examples/roulette/ChestShopScreen.h"

COMPONENT(RouletteDefinitionsContainer)

RouletteTestDefinitions::RouletteTestDefinitions() {
    // The text is the table's name in the data, which need not match the field: ChestsRewardDefs
    // comes from "ChestRewards".
    Table(ChestsRewardDefs, "ChestRewards");
    Table(ChestsRewardPoolDefs, "ChestRewardsPool");
    Table(ChestDefs, "Chests");
    Table(ChestsRewardPoolListDefs, "ChestRewardsPoolList");
    Table(PirateBoxDefs, "PirateBoxes");
    Table(PirateBoxChestDefs, "PirateBoxChests");
    Table(SettingDefs, "Settings", SettingDefDict);
}

namespace TavrinLib::Roulette {

COMPONENT(Initializer)

struct TaskInitDependencyInjection : Task {
    void Run() override {
        Harness::InstallServices<RouletteDefinitionsContainer>();
        OnComplete(*this);
    }
};

struct TaskInitScene : Task {
    void Run() override {
        Harness::InstallPlayer<RouletteDefinitionsContainer>();
        // Gui is resolved from the container, so the task that installs the services has to come
        // first.
        ContainerHolder::Get().Resolve<Gui>()->Show<ChestShopScreen>();
        OnComplete(*this);
    }
};

void Initializer::OnCreated() { Run(Instance, New<TaskInitDependencyInjection>(), New<TaskInitScene>()); }

} // namespace TavrinLib::Roulette
