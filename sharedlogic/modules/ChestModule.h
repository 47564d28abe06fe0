// Draws the rewards of chests. How a reward gets its concrete item and reaches the player is the game's part: see
// SubmarineChestModule, which answers for this class too.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class RandomModule;

class ChestModule : public SharedLogicModule<ChestModuleState> {
public:
    // A copy of the reward, with an item picked where it leaves that open.
    virtual Ref<ChestsRewardDef> SetupReward(const Ref<ChestsRewardDef>& rewardDef) { return Clone(rewardDef); }
    // None when the kind of reward is unknown.
    virtual Ref<ChestsRewardDef> GiveRewardToPlayer(const Ref<ChestsRewardDef>& rewardDef) { return Clone(rewardDef); }

    List<Ref<ChestsRewardDef>> GiveChestById(String chestId);
    List<Ref<ChestsRewardDef>> GiveChestByRarity(int32_t chestRarity);
    Ref<ChestsRewardDef> GiveByRewardId(String rewardId);

protected:
    Service<RandomModule> _randomModule;

private:
    Service<List<Ref<ChestsRewardPoolDef>>> _rewardPoolDefs;
    Service<List<Ref<ChestDef>>> _chestDefs;
    Service<List<Ref<ChestsRewardPoolListDef>>> _rewardPoolListDefs;
    Service<Map<String, Ref<ChestsRewardDef>>> _chestsRewardDefDict;
};
