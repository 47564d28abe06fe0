// This game's day card for UiDailyRewards, the template "examples/daily/GameDay". It shows the kind of a reward, never
// the item that may come of it.
#pragma once

#include "game/legacy/examples/daily/UiDailyRewards.h"
#include "game/ui/rewards/ChestsRewardsDrawerRuzivevedo.h"

class DailyRewardDrawer : public ChestsRewardsDrawerRuzivevedo, public IDailyRewardItem {
public:
    void Draw(const Ref<ChestsRewardDef>& reward) override;
    void SetData(const DailyRewardsVisualData& data) override;

private:
    Ref<engine::Text> _txtDay, _txtDayLabel;
    Ref<engine::Image> _imgBackground, _availableImage, _claimedImage;
    Colour _claimedColorDayReward, _claimedColorDay;
    Ref<engine::Sprite> _availableSprite, _claimedSprite;
};
