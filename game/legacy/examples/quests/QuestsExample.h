// The plain quest list without the game: `keldrath --dev --scene QuestsExampleScene`. It brings its own texts.
#pragma once

#include "game/legacy/examples/TestDefinitions.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/LocalizationDef.h"
#include "sharedlogic/tables/RewardDefs.h"

class QuestsTestDefinitions : public TestDefinitions {
public:
    static constexpr const char* File = "examples/QuestsTestDefinitions";

    QuestsTestDefinitions();

    List<Ref<LocalizationDef>> Localization;
    List<Ref<QuestDef>> Quests;
    Map<String, Ref<QuestDef>> QuestsDict;
    List<Ref<ChestsRewardDef>> ChestsRewardDefs;
    Map<String, Ref<ChestsRewardDef>> ChestsRewardDefDict;
};

class QuestsDefinitionsContainer : public TestDefinitionsContainer<QuestsTestDefinitions> {};

// Marks an object as a player of a conflict. Nothing looks for it.
class ConflictPlayer : public engine::Behaviour {};

namespace TavrinLib::Quests {

class Initializer {
public:
    static void InitOnLevelLoad(const String& scene); // hears of every launch's first scene, and acts in its own
};

} // namespace TavrinLib::Quests
