#include "game/legacy/examples/roulette/RouletteExample.h"

#include "game/legacy/examples/roulette/ChestShopScreen.h"

COMPONENT(RouletteDefinitionsContainer)

RouletteTestDefinitions::RouletteTestDefinitions() {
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

void TaskInitDependencyInjection::Run() {
    Harness::InstallServices<RouletteDefinitionsContainer>();
    OnComplete(*this);
}

void TaskInitScene::Run() {
    Harness::InstallPlayer<RouletteDefinitionsContainer>();
    ContainerHolder::Get().Resolve<Gui>()->Show<ChestShopScreen>();
    OnComplete(*this);
}

} // namespace TavrinLib::Roulette
