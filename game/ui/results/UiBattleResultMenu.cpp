#include "game/ui/results/UiBattleResultMenu.h"

#include "game/analytics/AdsManager.h"
#include "game/core/RoundType.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/results/UiBattleRewardMenu.h"
#include "game/ui/results/UiBattleStatsMenu.h"
#include "game/ui/results/ViewGroup.h"
#include "sharedlogic/modules/BattleResultsModule.h"

COMPONENT(UiBattleResultMenu, FIELD(_titlePanelText), FIELD(_titlePanelTextBig), FIELD(_light), FIELD(_winColor),
          FIELD(_loseColor), FIELD(_resultsCanvas), FIELD(_rewardsCanvas), FIELD(_resultsPanel), FIELD(_rewardsPanel),
          FIELD(_capture), HANDLER(OnClose))

void UiBattleResultMenu::OnStarted() {
    _rewardsPanel->OnClickClose.Subscribe(this, &UiBattleResultMenu::OnClose);
    _capture->SetActive(true);
}

void UiBattleResultMenu::OnEnabled() {
    auto adverts = ContainerHolder::Get().Resolve<Keldrath::AdsManager>();
    if (adverts->IsShowInterstitional() && !std::exchange(isShow, true)) adverts->ShowForcedAdOrIncrementCounter();
}

void UiBattleResultMenu::ShowResults() {
    Ref<S::BattleResult> result = _battleResultsModule->Result();
    if (!result) return;
    Log::Info("UiBattleResultMenu : ShowResults. result.Win? {}", result->Win ? "True" : "False");
    SetTitle(*result);
    ShowViewGroup(*_rewardsCanvas, true);
    ShowViewGroup(*_resultsCanvas, false);
    _resultsPanel->Init(result);
    _rewardsPanel->ShowRewards(result);
}

void UiBattleResultMenu::SetTitle(const S::BattleResult& result) {
    auto round = static_cast<RoundType>(result.GameMode);
    bool hasScores = !IsMissionRound(round) && round != RoundType::TQ_SURVIVAL; // the others may end 0 : 0 either way
    bool isDraw = hasScores && !result.Win && result.MyTeamScore == result.EnemyTeamScore;
    Colour colour = result.Win ? _winColor : _loseColor;
    _titlePanelText->SetText(_localizationData->Get(isDraw ? "TDMDraw" : result.Win ? "VictoryText" : "LoseText"));
    _titlePanelText->SetColour(colour);
    _light->SetColour(colour);
    if (_titlePanelTextBig) _titlePanelTextBig->SetText(_titlePanelText->GetText());
}

void UiBattleResultMenu::OnClose() {
    ContainerHolder::Get().Resolve<NotificationGui>()->Close(Ref<UiBattleResultMenu>(this));
}
