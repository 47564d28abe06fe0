#include "game/ui/leagues/UiLeagueRewardMenu.h"

#include "game/services/texts/Grouped.h"
#include "sharedlogic/modules/LeaguesModule.h"

COMPONENT(UiLeagueRewardItem, FIELD(_leagueIcon), FIELD(_leagueNameText), FIELD(_leagueRankText), FIELD(_placeText),
          FIELD(_pointsText))
COMPONENT(UiLeagueRewardMenu, FIELD(_upImage), FIELD(_downImage), FIELD(_rewardItemPrefab), FIELD(_newLeague),
          FIELD(_oldLeague), FIELD(_verdict))

void UiLeagueRewardItem::SetLeagueName(const String& name, const String& rank) {
    _leagueNameText->SetText(name);
    _leagueRankText->SetText(rank);
}

void UiLeagueRewardItem::SetPlayerPlace(int32_t place, int64_t points) {
    _placeText->SetText(Format("{}", place));
    _pointsText->SetText(Grouped(points));
}

void UiLeagueRewardMenu::SetDataRewards(const Ref<S::SeasonEndInfo>& info) {
    Ref<S::LeagueRewardDef> reward = _leaguesModule->GetRewardDef(info);
    _rewardItemPrefab->Owner().SetActive(!!reward);
    if (reward) _rewardItemPrefab->SetViewReward(reward->ChestId);
    SetLeagueProgression(*info);
}

void UiLeagueRewardMenu::SetLeagueProgression(const S::SeasonEndInfo& info) {
    int32_t change = info.LeagueChange;
    DrawLeague(*_oldLeague, info.LeagueLevel);
    _oldLeague->SetPlayerPlace(info.LeaguePlace, info.Score);
    _verdict->SetText(_localization->Format(change > 0   ? "league_promoted"
                                            : change < 0 ? "league_relegated"
                                                         : "league_kept",
                                            {Format("{}", info.DivisionPlace)}));
    _upImage->SetActive(change > 0);
    _downImage->SetActive(change < 0);
    _newLeague->Owner().SetActive(change != 0);
    if (change == 0) return;
    DrawLeague(*_newLeague, info.LeagueLevel + change);
    _newLeague->Place().SetSiblingIndex(change > 0 ? 0 : INT_MAX);
}

void UiLeagueRewardMenu::DrawLeague(UiLeagueRewardItem& card, int32_t level) {
    card.SetLeagueIcon(UiLeaderboardNameItem::IconOf(level));
    card.SetLeagueName(_localization->Get(_leaguesModule->GetLeagueName(level)),
                       _localization->Get(UiLeaderboardNameItem::RankKey(level)));
}
