// This game's side of the list of daily rewards: days, videos and claims go through the streak module.
#pragma once

#include "game/analytics/AdsManager.h"
#include "game/ui/hangar/hub/IDailyRewardsConcreteGameInterface.h"
#include "sharedlogic/modules/DailyRewardsConcreteModule.h"

namespace Keldrath {

class DailyRewardGameApi : public engine::Behaviour, public IDailyRewardsConcreteGameInterface {
public:
    void SetCurrentDay(int day) { currentDay = day; } // the one that can be claimed
    const List<Ref<ChestsRewardDef>>& LastClaimed() const { return _lastClaimed; }

    DailyRewardsVisualData GetRewardVisualData(const DailyRewardsDef& row) override;
    void ShowAds(std::function<void(bool)> watched) override;
    bool Claim(bool withBonus) override;
    void ResetRewards() override;

private:
    Service<ILocalization> _localization;
    Service<DailyRewardsConcreteModule> _dailyRewards;
    Service<AdsManager> _adsManager;
    int currentDay = 0;
    List<Ref<ChestsRewardDef>> _lastClaimed;
};

} // namespace Keldrath
