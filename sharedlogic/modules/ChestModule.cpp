#include "sharedlogic/modules/ChestModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/ProportionValue.h"
#include "sharedlogic/modules/RandomModule.h"

BIND_COMMAND(ChestModule, GiveChestById)
BIND_COMMAND(ChestModule, GiveChestByRarity)
BIND_COMMAND(ChestModule, GiveByRewardId)

// Rows that are missing from the tables are skipped with a log line, so that a gap costs one reward, not the command.
List<Ref<ChestsRewardDef>> ChestModule::GiveChestById(String chestId) {
    List<Ref<ChestsRewardDef>> granted;
    Ref<ChestDef> chest = _chestDefs->Find([&](const Ref<ChestDef>& def) { return def->Id == chestId; });
    if (!chest) {
        Log("No chest " + chestId);
        return granted;
    }
    for (const Ref<ChestsRewardPoolListDef>& entry : *_rewardPoolListDefs) {
        if (entry->Tag != chest->PoolListId) continue;
        List<Ref<ChestsRewardPoolDef>> pool;
        for (const Ref<ChestsRewardPoolDef>& row : *_rewardPoolDefs)
            if (row->Tag == entry->RewardPoolId) pool.Add(row);
        Ref<ChestsRewardPoolDef> drawn = Proportion::ChooseByPredefinedRandom(
            pool, [](const auto& row) { return static_cast<float>(row->RewardWeight); },
            static_cast<float>(_randomModule->Random()));
        const Ref<ChestsRewardDef>* reward = drawn ? _chestsRewardDefDict->Find(drawn->RewardId) : nullptr;
        if (!reward) {
            Log("Nothing to draw from pool " + entry->RewardPoolId);
            continue;
        }
        if (Ref<ChestsRewardDef> given = GiveRewardToPlayer(SetupReward(*reward))) granted.Add(given);
    }
    return granted;
}

List<Ref<ChestsRewardDef>> ChestModule::GiveChestByRarity(int32_t chestRarity) {
    List<Ref<ChestDef>> chests;
    for (const Ref<ChestDef>& chest : *_chestDefs)
        if (chest->ChestRarity == chestRarity) chests.Add(chest);
    Ref<ChestDef> drawn = Proportion::ChooseByPredefinedRandom(
        chests, [](const auto& chest) { return static_cast<float>(chest->ChestRandomWeight); },
        static_cast<float>(_randomModule->Random()));
    return drawn ? GiveChestById(drawn->Id) : List<Ref<ChestsRewardDef>>();
}

Ref<ChestsRewardDef> ChestModule::GiveByRewardId(String rewardId) {
    const Ref<ChestsRewardDef>* reward = rewardId.IsNull() ? nullptr : _chestsRewardDefDict->Find(rewardId);
    if (!reward) return nullptr;
    Ref<ChestsRewardDef> concrete = SetupReward(*reward);
    GiveRewardToPlayer(concrete);
    return concrete;
}
