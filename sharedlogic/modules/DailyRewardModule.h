// A daily reward by day number with a streak, for the generic list screen. The game's own login reward is
// RuzivevedoDailyRewardsModule. DailyRewardsConcreteModule grants the rewards and answers for this class too.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class DailyRewardModule : public SharedLogicModule<DailyRewardState> {
public:
    ScheduledAction<> OnNoRewards;
    ScheduledAction<int32_t> OnRewardCantBeClaimed; // the day that was offered

    int32_t LastClaimedDay() const { return State->RewardStreak; }
    int64_t LastClaimedTime() const { return State->LastRewardTime; }

    void ResetRewards() { Reset(); }
    Ref<ChestsRewardDef> ClaimRewards(bool withBonus);
    int32_t Refresh() { return GetAvailableReward(); }

protected:
    virtual void Reset() { State->RewardStreak = 0; }
    virtual Ref<ChestsRewardDef> GiveRewards(const Ref<DailyRewardsDef>&, int32_t) { return nullptr; }
    virtual int32_t GetAvailableReward(); // the day that can be claimed now, 0 for none

    int32_t DaysSinceClaim() const;

    Service<Map<String, Ref<DailyRewardsDef>>> _dailyRewardsDict;
};
