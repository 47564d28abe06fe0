// The streak reward with this game's rewards and weeks. The last week repeats for ever.
#pragma once

#include "sharedlogic/modules/DailyRewardModule.h"

class PremiumModule;
class SubmarineChestModule;

class DailyRewardsConcreteModule : public DailyRewardModule {
public:
    // Goes up at the end of every week claimed, repeats of the last one included, so it can exceed
    // the highest week in the table.
    int32_t GetWeekIndex() const { return State->WeekIndex; }
    int32_t LastClaimedPremDay() const { return State->RewardClaimPrem; }

    // The argument is ignored; premium is asked of PremiumModule. The list is null when nothing is
    // due.
    List<Ref<ChestsRewardDef>> ClaimAllRewards(bool withBonus);
    void SetDay(int32_t day, int32_t premDay);
    // Day 0 stores 0, which GetAvailableReward takes as never claimed.
    void SetClaimTime(int32_t day) { State->LastRewardTime = day * TimeSpan::TicksPerDay; }

    void MakeDefaultState() override;

protected:
    void Reset() override;
    Ref<ChestsRewardDef> GiveRewards(const Ref<DailyRewardsDef>& row, int32_t multiplier) override;
    int32_t GetAvailableReward() override;

private:
    Service<PremiumModule> _premiumModule;
    Service<SubmarineChestModule> _chestModule;
    // Order matters: the row for day n stands at n - 1.
    Service<List<Ref<DailyRewardsDef>>> _dailyRewardDefs;
    Service<List<Ref<ChestsRewardDef>>> _chestRewardDefs;
    Service<Map<String, Ref<ChestsRewardDef>>> _chestRewardDefsDict;
};
