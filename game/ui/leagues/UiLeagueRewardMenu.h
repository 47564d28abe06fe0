// How a season went: the league that was played with place and score, the one that follows if it is another, and the
// reward for the place in the division.
#pragma once

#include "game/ui/leagues/UiLeaderboardRewardItem.h"
#include "sharedlogic/layouts/ServerRecords.h"

// The card of one league.
class UiLeagueRewardItem : public engine::Behaviour {
public:
    void SetLeagueIcon(const Ref<engine::Sprite>& icon) { _leagueIcon->SetSprite(icon); }
    void SetLeagueName(const String& name, const String& rank);
    void SetPlayerPlace(int32_t place, int64_t points);

private:
    Ref<engine::Image> _leagueIcon;
    Ref<engine::Text> _leagueNameText, _leagueRankText, _placeText, _pointsText;
};

class UiLeagueRewardMenu : public engine::Behaviour {
public:
    void Init() {}
    void SetDataRewards(const Ref<S::SeasonEndInfo>& info);
    void SetLeagueProgression(const S::SeasonEndInfo& info);

private:
    void DrawLeague(UiLeagueRewardItem& card, int32_t level);

    Ref<engine::Object> _upImage, _downImage;
    Ref<UiLeaderboardRewardItem> _rewardItemPrefab; // placed in the panel
    Ref<UiLeagueRewardItem> _newLeague, _oldLeague;
    Ref<engine::Text> _verdict;
    Service<LeaguesModule> _leaguesModule;
    Service<ILocalization> _localization;
};
