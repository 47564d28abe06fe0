// The plain list of daily rewards without the game, with a clock that skips days:
// `keldrath --dev --scene DailyRewardsExample`.
#pragma once

#include "game/legacy/examples/TestDefinitions.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class DailyRewardsTestDefinitions : public TestDefinitions {
public:
    static constexpr const char* File = "examples/DailyRewardsTestDefinitions";

    DailyRewardsTestDefinitions();

    List<Ref<DailyRewardsDef>> DailyRewardDefs;
    Map<String, Ref<DailyRewardsDef>> DailyRewardDefDict;
    List<Ref<ChestsRewardDef>> ChestRewardsDefs;
    Map<String, Ref<ChestsRewardDef>> ChestRewardsDefsDict;
};

class DailyRewardsDefinitionsContainer : public TestDefinitionsContainer<DailyRewardsTestDefinitions> {};

namespace TavrinLib::DailyRewards {

class Initializer {
public:
    static void Init(const String& scene); // hears of every launch's first scene, and acts in its own

    static inline bool InitCompleted = false;
};

} // namespace TavrinLib::DailyRewards
