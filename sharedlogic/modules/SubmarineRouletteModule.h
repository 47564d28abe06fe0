// The pirate boxes of this game: opened for keys, adverts, levels, quests, missions and events, with soft currency on
// top.
#pragma once

#include "sharedlogic/modules/RouletteModule.h"

class ExperienceModule;
class FirstUserExperienceModule;
class LockerModule;
class MoneyModule;

class SubmarineRouletteModule : public RouletteModule {
public:
    Ref<PirateBoxResult> OpenBoxQuest(String boxId) { return OpenPirateBox(boxId, "Quest"); }
    // A box by its own id. None, without a change, while the source cools down.
    Ref<PirateBoxResult> OpenPirateBox(const String& id, const String& type);

protected:
    Ref<PirateBoxResult> OpenRouletteBox(const String& boxId, const String& type) override;
    List<Ref<ChestsRewardPoolDef>>
    GetPossibleRewardsPolls(const Ref<ChestsRewardPoolListDef>& rewardPoolElement) const override;

private:
    String ContentOf(const Ref<PirateBoxChestDef>& chest, const String& type);

    Service<Map<String, Ref<ChestsRewardDef>>> _rewardDefDict;
    Service<List<Ref<ChestRewardModifierDef>>> _chestRewardModifierDefs;
    Service<LockerModule> _lockerModule;
    Service<MoneyModule> _moneyModule;
    Service<ExperienceModule> _experienceModule;
    Service<FirstUserExperienceModule> _firstExperienceModule;
};
