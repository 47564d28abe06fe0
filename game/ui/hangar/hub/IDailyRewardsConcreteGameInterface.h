// What the list of daily rewards, which any game can use, asks of the game that it runs in.
#pragma once

#include "sharedlogic/tables/RewardDefs.h"

// How the list shows one day.
struct DailyRewardsVisualData {
    int Day = 0;
    String Description = "";
    ::Colour Color;
    bool IsClaimed = false, IsAvailable = false;
};

class IDailyRewardsConcreteGameInterface {
public:
    virtual ~IDailyRewardsConcreteGameInterface() = default;
    virtual DailyRewardsVisualData GetRewardVisualData(const S::DailyRewardsDef& row) = 0;
    virtual void ShowAds(std::function<void(bool)> watched) = 0; // without a video nothing happens
    virtual bool Claim(bool withBonus) = 0;                      // false when nothing can be claimed
    virtual void ResetRewards() = 0;
};
