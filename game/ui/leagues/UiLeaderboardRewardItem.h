// What a band of places in a division gets at the season's end: a box, and emblems of the league.
#pragma once

#include "game/ui/leagues/UiLeaderboardNameItem.h"

class Definitions;

class UiLeaderboardRewardItem : public engine::Behaviour {
public:
    void SetViewReward(const String& chestId);

private:
    Ref<engine::Image> _chestIcon, _rewardTypeIcon;
    Ref<engine::Text> _rewardText;              // how many emblems
    Ref<engine::Text> _chestText, _rewardLabel; // the names; optional
    Ref<engine::Object> _emblem;                // all that shows the emblem
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
    Service<Definitions> _definitions;
};
