// Keys, the mega-box bar, the cooldown of each source of boxes, and the draw of a box's rewards.
// SubmarineRouletteModule is the game's form of it and answers for this class too.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/PirateBoxResult.h"
#include "sharedlogic/tables/RewardDefs.h"

class RandomModule;
class RouletteEventsModule;
class SettingsModuleBase;
class SubmarineChestModule;

class RouletteModule : public SharedLogicModule<RouletteModuleState> {
public:
    static constexpr const char* OpenWithAds = "Ads";
    static constexpr const char* OpenWithKeys = "Shop";

    ScheduledAction<int32_t, String, String> OnKeysEarned; // amount, source, item id
    ScheduledAction<int32_t, String> OnKeysSpent;          // amount, target
    ScheduledAction<> OnKeysChanged;
    ScheduledAction<> OnProgressChanged;

    int32_t Keys() const { return State->Keys; }
    float MegaChestProgress() const { return State->MegaChestProgress; } // 100 is full

    int32_t AddKeys(int32_t amount, String source, String itemId);
    Ref<PirateBoxResult> OpenBox(String boxId, bool free) {
        return OpenRouletteBox(boxId, free ? OpenWithAds : OpenWithKeys);
    }
    Ref<PirateBoxResult> OpenBoxTyped(String boxId, String type) { return OpenRouletteBox(boxId, type); }

    int32_t WithdrawKeys(int32_t keys, const String& target); // tests nothing
    float AddMegaBoxProgress(float progress);
    void ResetMegaBoxProgress();
    bool IsClaimTypeReady(const String& type, int64_t cooldown) const;
    bool ResetClaimTypeCooldown(const String& type, int64_t cooldown); // starts it anew when it has passed
    Ref<PirateBoxResult> OpenRouletteBoxLeague(const List<Ref<ChestsRewardPoolListDef>>& poolList) {
        return GetBoxResultInPoolList(poolList);
    }

protected:
    virtual bool ValidateChest(const Ref<PirateBoxChestDef>& chest, bool free) const;
    virtual Ref<PirateBoxResult> OpenRouletteBox(const String& boxId, const String& type) = 0;
    virtual List<Ref<ChestsRewardPoolDef>>
    GetPossibleRewardsPolls(const Ref<ChestsRewardPoolListDef>& rewardPoolElement) const;
    virtual List<Ref<ChestsRewardDef>> GetBaitRewardDefs();

    Ref<PirateBoxResult> GetResultBoxFromBox(const Ref<PirateBoxDef>& boxDef);
    Ref<PirateBoxResult> GetBoxResultInPoolList(const List<Ref<ChestsRewardPoolListDef>>& poolList);
    int64_t CooldownOf(const String& type) const;

    Service<List<Ref<ChestsRewardDef>>> _rewardDefs;
    Service<List<Ref<PirateBoxDef>>> _pirateBoxDefs;
    Service<List<Ref<PirateBoxChestDef>>> _pirateBoxChestDefs;
    Service<RandomModule> _randomModule;
    Service<RouletteEventsModule> _rouletteEventsModule;

private:
    Ref<ChestsRewardDef> DrawReward(List<Ref<ChestsRewardPoolDef>> entries,
                                    const List<Ref<ChestsRewardDef>>& candidates);

    Service<List<Ref<ChestsRewardPoolDef>>> _rewardPoolDefs;
    Service<List<Ref<ChestsRewardPoolListDef>>> _rewardPoolListDefs;
    Service<SubmarineChestModule> _chestModule;
    Service<SettingsModuleBase> _settings;
};
