/*
 * Finds which row of the reward table is due and pays it through the chest module.
 * GetAvailableReward turns the streak and the time of the last claim into a day counted from 1,
 * with 0 for nothing due, and ClaimAllRewards uses that day as its place in the table. After
 * paying, ClaimAllRewards writes back the time, the streak, the premium mark and the week, on
 * which the next answer rests.
 */
#include "sharedlogic/modules/DailyRewardsConcreteModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/SubmarineChestModule.h"

MODULE(DailyRewardsConcreteModule, DailyRewardModule)
BIND_COMMAND(DailyRewardsConcreteModule, ClaimAllRewards)
BIND_COMMAND(DailyRewardsConcreteModule, SetDay)
BIND_COMMAND(DailyRewardsConcreteModule, SetClaimTime)

void DailyRewardsConcreteModule::MakeDefaultState() { State = New<DailyRewardState>({.WeekIndex = 1}); }

// LastRewardTime stays, so a reset brings day 1 back without making it due sooner.
void DailyRewardsConcreteModule::Reset() {
    State->RewardStreak = 0;
    State->RewardClaimPrem = 0;
    State->WeekIndex = 1;
}

void DailyRewardsConcreteModule::SetDay(int32_t day, int32_t premDay) {
    State->RewardStreak = day;
    State->RewardClaimPrem = premDay;
}

// Pays the regular reward of the row; PremiumRewardId plays no part here.
Ref<ChestsRewardDef> DailyRewardsConcreteModule::GiveRewards(const Ref<DailyRewardsDef>& row, int32_t multiplier) {
    return _chestModule->GiveRewardToPlayer(_chestModule->SetupReward(_chestRewardDefsDict->At(row->RewardId)),
                                            multiplier * _premiumModule->DailyKoef());
}

// This is more than a query: when the table is used up it winds the streak back to the start of
// the last week. With 14 rows, seven in each of weeks 1 and 2, a streak of 14 becomes 7 and the
// answer is day 8.
int32_t DailyRewardsConcreteModule::GetAvailableReward() {
    int32_t rows = _dailyRewardDefs->Count();
    if (rows == 0) return 0;
    if (State->LastRewardTime == 0) return 1;
    if (DaysSinceClaim() < 1) return 0;
    if (State->RewardStreak < rows) return State->RewardStreak + 1;
    int32_t lastWeek = _dailyRewardDefs->Last()->WeekIndex;
    auto before = static_cast<int32_t>(
        std::count_if(_dailyRewardDefs->begin(), _dailyRewardDefs->end(),
                      [lastWeek](const auto& row) { return row->WeekIndex >= 1 && row->WeekIndex < lastWeek; }));
    State->RewardStreak = before;
    // Without this the repeated days would still count as claimed with premium, and
    // ClaimAllRewards would find none of them skipped.
    State->RewardClaimPrem = std::min(State->RewardClaimPrem, before);
    return before + 1;
}

List<Ref<ChestsRewardDef>> DailyRewardsConcreteModule::ClaimAllRewards(bool) {
    int32_t day = GetAvailableReward();
    if (day == 0) {
        OnNoRewards.Schedule();
        return nullptr;
    }
    Ref<DailyRewardsDef> row = (*_dailyRewardDefs)[day - 1];
    bool premium = _premiumModule->IsPremiumActive(CommandTimestamp());
    List<Ref<ChestsRewardDef>> rewards{_chestRewardDefsDict->At(row->RewardId)};
    if (premium) {
        rewards.Add(_chestRewardDefsDict->At(row->PremiumRewardId));
        List<String> skipped; // days of this week that were claimed without premium
        // With a premium mark of 2 and day 5 due, days 3 and 4 are looked at, and those of the
        // present week are made good.
        for (int32_t i = std::max(1, State->RewardClaimPrem + 1); i < day; ++i)
            if (const Ref<DailyRewardsDef>& other = (*_dailyRewardDefs)[i - 1]; other->WeekIndex == row->WeekIndex)
                skipped.Add(other->PremiumRewardId);
        for (const Ref<ChestsRewardDef>& reward : *_chestRewardDefs)
            if (skipped.Contains(reward->Id)) rewards.Add(reward);
    }
    List<Ref<ChestsRewardDef>> granted;
    for (const Ref<ChestsRewardDef>& reward : rewards)
        if (Ref<ChestsRewardDef> given = _chestModule->GiveRewardToPlayer(_chestModule->SetupReward(reward)))
            granted.Add(given);
    // Written after the paying loop, so an exception there leaves the day still due.
    State->LastRewardTime = CommandTimestamp().Ticks();
    State->RewardStreak = day;
    if (premium) State->RewardClaimPrem = day;
    // Days count from 1, so index day is the row after the claimed one. The test for the last row
    // must come first, or that index would run past the end.
    if (day == _dailyRewardDefs->Count() || (*_dailyRewardDefs)[day]->WeekIndex != row->WeekIndex) ++State->WeekIndex;
    return granted;
}
