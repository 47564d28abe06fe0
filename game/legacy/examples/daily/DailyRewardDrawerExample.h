// The day card of the daily rewards' example, whose background tells the day's state.
#pragma once

#include "game/legacy/examples/chests/ChestsRewardDrawerExample.h"
#include "game/legacy/examples/daily/UiDailyRewards.h"

class DailyRewardDrawerExample : public ChestsRewardDrawerExample, public IDailyRewardItem {
public:
    void SetData(const DailyRewardsVisualData& data) override;

private:
    Ref<engine::Text> _txtDay;
    Ref<engine::Image> _imgBackground;
    Colour _availableColor, _claimedColor;
};
