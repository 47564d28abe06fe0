// The plain box shop without the game: `keldrath --dev --scene RouletteExample`.
#pragma once

#include "game/legacy/examples/Harness.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

// The tables that the box shop needs, as lists that the constructor ties to their names. Settings
// have a map by text beside their list, and both go into the same Table call.
class RouletteTestDefinitions : public TestDefinitions {
public:
    static constexpr const char* File = "examples/RouletteTestDefinitions";

    RouletteTestDefinitions();

    List<Ref<ChestsRewardDef>> ChestsRewardDefs;
    List<Ref<ChestsRewardPoolDef>> ChestsRewardPoolDefs;
    List<Ref<ChestDef>> ChestDefs;
    List<Ref<ChestsRewardPoolListDef>> ChestsRewardPoolListDefs;
    List<Ref<PirateBoxDef>> PirateBoxDefs;
    List<Ref<PirateBoxChestDef>> PirateBoxChestDefs;
    List<Ref<SettingDef>> SettingDefs;
    Map<String, Ref<SettingDef>> SettingDefDict;
};

// A class of its own and not an alias, because ChestShopScreen.h declares it ahead as a class,
// which an alias would contradict.
class RouletteDefinitionsContainer : public TestDefinitionsContainer<RouletteTestDefinitions> {};

namespace TavrinLib::Roulette {

class Initializer : public Harness::Driver {
public:
    static inline Ref<Initializer> Instance;

protected:
    void OnCreated() override;
};

} // namespace TavrinLib::Roulette
