// The daily login reward: every 24 hours the next row of the table, and with premium also what this week's days had for
// premium players. Days missed never break the row.
#pragma once

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/RewardDefs.h"

class PremiumModule;
class SubmarineChestModule;

class RuzivevedoDailyRewardsModule : public SharedLogicModule<DailyRewardState> {
public:
    Event<> onClaimed; // inside the command

    // As of the latest RefreshTime: screens issue it before they ask.
    bool isNewDay() const { return _isNewDay; }
    int32_t currentStreakIndex() const { return _currentStreakIndex; }
    DateTime currentTime() const { return _currentTime; }
    int32_t claimedRegularStreakIndex() const { return State->RewardStreak; }
    int32_t claimedPremiumStreakIndex() const { return State->RewardClaimPrem; }
    DateTime claimedTime() const { return DateTime(std::clamp<int64_t>(State->LastRewardTime, 0, DateTime::MaxTicks)); }
    TimeSpan TimeToNewDay(DateTime now) const { return Calendar::Left(State->LastRewardTime, TimeSpan(24, 0, 0), now); }
    bool hasUnclaimedRegularRewards() const { return _isNewDay; }
    bool hasUnclaimedPremiumRewards() const;
    bool hasUnclaimedRewards() const { return _isNewDay || hasUnclaimedPremiumRewards(); }

    void RefreshTime();
    List<Ref<ChestsRewardDef>> ClaimAllAvailableRewards();
    // For trying out.
    void SetDay(int32_t day, int32_t premDay);
    void SetClaimTime(int32_t day) { State->LastRewardTime = day * TimeSpan::TicksPerDay; }
    void AddCurrentTime(int32_t hours, int32_t minutes) { State->LastRewardTime -= TimeSpan(hours, minutes, 0).Ticks; }

    void MakeDefaultState() override;

private:
    void Refresh();
    int32_t CorrectIndex(int32_t index) const;
    List<Ref<ChestsRewardDef>> ClaimRegular();
    List<Ref<ChestsRewardDef>> ClaimPremium();

    bool _isNewDay = false;
    int32_t _currentStreakIndex = -1;
    DateTime _currentTime;
    Service<List<Ref<DailyRewardsDef>>> _dailyRewardDefs;
    Service<Map<String, Ref<ChestsRewardDef>>> _chestRewardDefsDict;
    Service<PremiumModule> _premiumModule;
    Service<SubmarineChestModule> _chestModule;
};
