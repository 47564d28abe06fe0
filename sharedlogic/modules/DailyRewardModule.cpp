/*
 * Works out which day of the streak can be claimed and records a claim once its reward was
 * granted.
 */
#include "sharedlogic/modules/DailyRewardModule.h"

#include "sharedlogic/engine/ModuleType.h"

#include <cstdlib>

BIND_COMMAND(DailyRewardModule, ResetRewards)
BIND_COMMAND(DailyRewardModule, ClaimRewards)
BIND_COMMAND(DailyRewardModule, Refresh)

// A clock that went back counts like one that went forward.
int32_t DailyRewardModule::DaysSinceClaim() const {
    // Counts full spans of 24 hours, not calendar dates: 47 hours give 1.
    return static_cast<int32_t>(std::abs(CommandTimestamp().Ticks() - State->LastRewardTime) / TimeSpan::TicksPerDay);
}

int32_t DailyRewardModule::GetAvailableReward() {
    if (_dailyRewardsDict->IsNullOrEmpty()) return 0;
    if (State->LastRewardTime == 0) return 1;
    int32_t days = DaysSinceClaim();
    if (days == 0) return 0;
    // With 7 rewards, a streak of 3 offers day 4. After day 7, or a gap of two days, the streak
    // restarts at day 1.
    if (days == 1 && State->RewardStreak != _dailyRewardsDict->Count()) return State->RewardStreak + 1;
    State->RewardStreak = 0;
    return 1;
}

Ref<ChestsRewardDef> DailyRewardModule::ClaimRewards(bool withBonus) {
    int32_t day = GetAvailableReward();
    if (day == 0) {
        OnNoRewards.Schedule();
        return nullptr;
    }
    if (day == State->RewardStreak + 1)
        if (Ref<ChestsRewardDef> reward = GiveRewards(_dailyRewardsDict->At(std::to_string(day)), withBonus ? 2 : 1)) {
            // Saved only after a reward came back, so a failed grant can be claimed again.
            State->LastRewardTime = CommandTimestamp().Ticks();
            State->RewardStreak = day;
            return reward;
        }
    OnRewardCantBeClaimed.Schedule(day);
    return nullptr;
}
