// The part of the host game in the daily rewards' example: it describes the days, claims and resets by command, and
// takes every advert as watched.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/hangar/hub/IDailyRewardsConcreteGameInterface.h"

#include <memory>
#include <spdlog/fwd.h>

class DailyRewardModule;

class DailyRewardsExampleGame : public engine::Behaviour, public IDailyRewardsConcreteGameInterface {
public:
    DailyRewardsExampleGame();

    DailyRewardsVisualData GetRewardVisualData(const DailyRewardsDef& row) override;
    void ShowAds(std::function<void(bool)> watched) override;
    bool Claim(bool withBonus) override;
    void ResetRewards() override;

    int32_t Refresh(); // the day that can be claimed now, 0 for none

private:
    std::shared_ptr<spdlog::logger> _log;
    Service<DailyRewardModule> _dailyRewards;
    Service<ILocalization> _localizationData;
};
