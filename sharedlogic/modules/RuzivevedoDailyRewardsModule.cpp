#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/SubmarineChestModule.h"

MODULE(RuzivevedoDailyRewardsModule)
BIND_COMMAND(RuzivevedoDailyRewardsModule, RefreshTime)
BIND_COMMAND(RuzivevedoDailyRewardsModule, ClaimAllAvailableRewards)
BIND_COMMAND(RuzivevedoDailyRewardsModule, SetDay)
BIND_COMMAND(RuzivevedoDailyRewardsModule, SetClaimTime)
BIND_COMMAND(RuzivevedoDailyRewardsModule, AddCurrentTime)

void RuzivevedoDailyRewardsModule::MakeDefaultState() {
    State = New<DailyRewardState>({.RewardStreak = -1, .RewardClaimPrem = -1, .WeekIndex = 1});
}

void RuzivevedoDailyRewardsModule::SetDay(int32_t day, int32_t premDay) {
    State->RewardStreak = day;
    State->RewardClaimPrem = premDay;
}

bool RuzivevedoDailyRewardsModule::hasUnclaimedPremiumRewards() const {
    return _premiumModule->IsPremiumActive(_currentTime) && _currentStreakIndex != State->RewardClaimPrem;
}

// After the last row the table's last two weeks come again and again.
int32_t RuzivevedoDailyRewardsModule::CorrectIndex(int32_t index) const {
    int32_t rows = _dailyRewardDefs->Count(), repeated = std::min(14, rows);
    return index < rows || repeated == 0 ? index : (index - rows + repeated) % repeated + rows - repeated;
}

void RuzivevedoDailyRewardsModule::RefreshTime() {
    _currentTime = CommandTimestamp();
    Refresh();
}

void RuzivevedoDailyRewardsModule::Refresh() {
    State->RewardStreak = std::max(-1, State->RewardStreak);
    _isNewDay = TimeToNewDay(_currentTime) <= TimeSpan();
    _currentStreakIndex = _isNewDay ? CorrectIndex(State->RewardStreak + 1) : std::max(0, State->RewardStreak);
}

List<Ref<ChestsRewardDef>> RuzivevedoDailyRewardsModule::ClaimRegular() {
    List<Ref<ChestsRewardDef>> rewards;
    if (!_isNewDay) return rewards;
    rewards.Add(
        _chestModule->SetupReward(_chestRewardDefsDict->At((*_dailyRewardDefs)[_currentStreakIndex]->RewardId)));
    _chestModule->GiveRewardToPlayer(rewards[0]);
    State->LastRewardTime = _currentTime.Ticks();
    // The rows that come again are new ones for premium, too.
    if (_currentStreakIndex < State->RewardStreak) State->RewardClaimPrem = _currentStreakIndex - 1;
    State->RewardStreak = _currentStreakIndex;
    Refresh();
    return rewards;
}

List<Ref<ChestsRewardDef>> RuzivevedoDailyRewardsModule::ClaimPremium() {
    List<Ref<ChestsRewardDef>> rewards;
    if (!hasUnclaimedPremiumRewards()) return rewards;
    int32_t week = (*_dailyRewardDefs)[_currentStreakIndex]->WeekIndex;
    int32_t start =
        _dailyRewardDefs->FindIndex([week](const Ref<DailyRewardsDef>& row) { return row->WeekIndex == week; });
    if (State->RewardClaimPrem < _currentStreakIndex) start = std::max(start, State->RewardClaimPrem + 1);
    for (int32_t i = start; i <= _currentStreakIndex; ++i)
        rewards.Add(_chestModule->SetupReward(_chestRewardDefsDict->At((*_dailyRewardDefs)[i]->PremiumRewardId)));
    for (const Ref<ChestsRewardDef>& reward : rewards) _chestModule->GiveRewardToPlayer(reward);
    State->RewardClaimPrem = _currentStreakIndex;
    Refresh();
    return rewards;
}

List<Ref<ChestsRewardDef>> RuzivevedoDailyRewardsModule::ClaimAllAvailableRewards() {
    RefreshTime();
    List<Ref<ChestsRewardDef>> rewards = ClaimRegular();
    rewards.AddRange(ClaimPremium());
    if (!rewards.IsEmpty()) onClaimed();
    return rewards;
}
