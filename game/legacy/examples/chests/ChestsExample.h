// The plain chest screen without the game: `keldrath --dev --scene ChestsExample`. Its chests draw their rewards, and
// grant them to nobody.
#pragma once

#include "game/legacy/examples/Harness.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class ChestsTestDefinitions : public TestDefinitions {
public:
    static constexpr const char* File = "examples/ChestTestDefinitions";

    ChestsTestDefinitions();

    List<Ref<ChestsRewardDef>> ChestsRewardDefs;
    List<Ref<ChestsRewardPoolDef>> ChestsRewardPoolDefs;
    List<Ref<ChestDef>> ChestDefs;
    List<Ref<ChestsRewardPoolListDef>> ChestsRewardPoolListDefs;
};

class ChestDefinitionsContainer : public TestDefinitionsContainer<ChestsTestDefinitions> {};

// The same rows for code that has no definitions container at hand.
struct ChestTestDefinitions {
    static const ChestTestDefinitions& Instance(); // read on first use

    List<Ref<ChestsRewardDef>> RewardDefs;
    List<Ref<ChestsRewardPoolDef>> RewardPoolDefs;
    List<Ref<ChestsRewardPoolListDef>> RewardPoolListDefs;
    List<Ref<ChestDef>> Chests;
};

namespace TavrinLib::Chests {

class Initializer : public Harness::Driver {
public:
    static inline Ref<Initializer> Instance;

protected:
    void OnCreated() override;
};

} // namespace TavrinLib::Chests
