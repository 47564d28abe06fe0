// The quest screen's tab of the daily rewards: the page, which counts down to the next one, and the panel that claims.
#pragma once

#include "game/ui/daily/DailyRewardClaim.h"
#include "game/ui/quests/UiQuestScreen.h"

namespace Keldrath {

// It lists no quests.
class UiQuestRewardScreen : public UiQuestScreen {
public:
    TimeSpan GetTimeForEnd(DateTime now) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void SetEndTime();
    engine::Routine CountDown();

    Ref<engine::Text> _time;
    engine::Running _timer;
    Service<RuzivevedoDailyRewardsModule> _dailyRewardsModule;
};

class UiQuestRewardPage : public DailyRewardClaim {
protected:
    void OnEnabled() override { UpdateRewards(); }
    void ShowScreenRewardClaimed(const List<Ref<ChestsRewardDef>>& rewards) override;
};

} // namespace Keldrath
