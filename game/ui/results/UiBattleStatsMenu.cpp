#include "game/ui/results/UiBattleStatsMenu.h"

#include "game/services/texts/ILocalization.h"
#include "game/ui/results/UiTeamStats.h"
#include "game/ui/results/ViewGroup.h"

COMPONENT(UiBattleStatsMenu, FIELD(_yourTeamStats), FIELD(_enemyTeamStats), FIELD(_fullStatsPanel),
          FIELD(_locationText), FIELD(_timeText), FIELD(_fullStatBtn), FIELD(_rewardsBtn), FIELD(_shortStatsBtn),
          FIELD(_fullResultsCanvas), FIELD(_shortResultsCanvas), FIELD(_rewardsCanvas), FIELD(_resultCanvas))

void UiBattleStatsMenu::OnCreated() {
    _rewardsBtn->OnClick.Subscribe(this, &UiBattleStatsMenu::OnShowRewards);
    _fullStatBtn->OnClick.Subscribe(this, &UiBattleStatsMenu::OnShowFullResults);
    _shortStatsBtn->OnClick.Subscribe(this, &UiBattleStatsMenu::OnShowShortResults);
}

void UiBattleStatsMenu::Init(const Ref<S::BattleResult>& result) {
    _battleResult = result;
    SetBattleInfo(*result);
    if (static_cast<S::RoundType>(result->GameMode) != S::RoundType::TQ_SURVIVAL) {
        SetStats(*result);
        return SetFullView(false);
    }
    OnShowFullResults(); // there are no teams
    _shortStatsBtn->Owner().SetActive(false);
}

void UiBattleStatsMenu::SetBattleInfo(const S::BattleResult& result) {
    String key = result.MapNameString.IsNull() ? String("") : result.MapNameString, name = _localizationData->Get(key);
    if (!key.IsNullOrEmpty()) _locationText->SetText(name);
    if (name == key) Log::Warning("Localization doesn't contain key '{}'", key);
    DateTime end = DateTime(result.EndTimestamp, DateTime::Zone::Utc).ToLocalTime();
    _timeText->SetText(FillText(_localizationData->Get("TimeBattle").View(),
                                {Format("{:02}:{:02}:{:02}", end.Hour(), end.Minute(), end.Second())}));
}

void UiBattleStatsMenu::SetStats(const S::BattleResult& result) {
    StatsList::Lines own, others;
    if (result.PlayerStats)
        for (const Ref<S::PlayerScores>& line : result.PlayerStats)
            (line->team == StatsList::OwnTeam(result.PlayerStats) ? own : others).Add(line);
    auto roundType = static_cast<S::RoundType>(result.GameMode);
    _yourTeamStats->SetStats(_localizationData->Get("YourTeam"), own, roundType);
    _enemyTeamStats->Owner().SetActive(!others.IsEmpty());
    if (!others.IsEmpty()) _enemyTeamStats->SetStats(_localizationData->Get("EnemyTeam"), others, roundType);
}

void UiBattleStatsMenu::SetFullView(bool isFull) {
    ShowViewGroup(*_fullResultsCanvas, isFull);
    ShowViewGroup(*_shortResultsCanvas, !isFull);
    _shortStatsBtn->Owner().SetActive(isFull);
    _fullStatBtn->Owner().SetActive(!isFull);
}

void UiBattleStatsMenu::OnShowRewards() {
    ShowViewGroup(*_rewardsCanvas, true);
    ShowViewGroup(*_resultCanvas, false);
}

void UiBattleStatsMenu::OnShowFullResults() {
    _fullStatsPanel->SetStats(*_battleResult);
    SetFullView(true);
}
