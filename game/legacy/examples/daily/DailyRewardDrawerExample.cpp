/*
 * Adds the day's number and state to the reward view that it inherits, which draws the reward
 * itself.
 */
#include "game/legacy/examples/daily/DailyRewardDrawerExample.h"

COMPONENT(DailyRewardDrawerExample, BASE(ChestsRewardDrawerExample), FIELD(_txtDay), FIELD(_imgBackground),
          FIELD(_availableColor), FIELD(_claimedColor))

void DailyRewardDrawerExample::SetData(const DailyRewardsVisualData& data) {
    _txtDay->SetText(Format("{} {}", _localizationData->Get("Day"), data.Day));
    for (const auto& text : {_name, _amount}) text->SetColour(data.Color.WithAlpha(1)); // it is only a faint tint
    // Claimed goes before available, and a day that is neither keeps the faint colour of its
    // reward.
    _imgBackground->SetColour(data.IsClaimed ? _claimedColor : data.IsAvailable ? _availableColor : data.Color);
}
