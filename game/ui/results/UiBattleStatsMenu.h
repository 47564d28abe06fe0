// The statistics of a finished battle: the two teams side by side, or all players in one wide list.
#pragma once

#include "base/Container.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Text.h"
#include "sharedlogic/layouts/BattleRecords.h"

class ILocalization;
class UiBattleFullStatsMenu;
class UiTeamStats;

class UiBattleStatsMenu : public engine::Behaviour {
public:
    void Init(const Ref<S::BattleResult>& result);
    void OnShowRewards();
    void OnShowFullResults();
    void OnShowShortResults() { SetFullView(false); }

protected:
    void OnCreated() override;

private:
    void SetBattleInfo(const S::BattleResult& result);
    void SetStats(const S::BattleResult& result);
    void SetFullView(bool isFull);

    Ref<UiTeamStats> _yourTeamStats, _enemyTeamStats;
    Ref<UiBattleFullStatsMenu> _fullStatsPanel;
    Ref<engine::Text> _locationText, _timeText;
    Ref<engine::Button> _fullStatBtn, _rewardsBtn, _shortStatsBtn;
    Ref<engine::CanvasGroup> _fullResultsCanvas, _shortResultsCanvas, _rewardsCanvas, _resultCanvas;
    Ref<S::BattleResult> _battleResult;
    Service<ILocalization> _localizationData;
};
