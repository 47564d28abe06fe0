/*
 * Listens for taken battle rewards while enabled, and opens the rating screen when RateGameModule
 * agrees. That decision gets two counters from the statistics, read afresh at each reward.
 */
#include "game/ui/feedback/ShowRateUsScreen.h"

#include "game/analytics/StatisticTracker.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/ui/feedback/RateGameScreen.h"
#include "game/ui/results/UiBattleRewardMenu.h"
#include "sharedlogic/modules/RateGameModule.h"

COMPONENT(ShowRateUsScreen)

void ShowRateUsScreen::OnEnabled() {
    // Paired with the Unsubscribe in OnDisabled, so that enabling the object again does not leave
    // two subscriptions and ask twice.
    UiBattleRewardMenu::OnBattleRewardTaken.Subscribe(this, &ShowRateUsScreen::OnOnBattleRewardTaken);
}

void ShowRateUsScreen::OnDisabled() { UiBattleRewardMenu::OnBattleRewardTaken.Unsubscribe(this); }

void ShowRateUsScreen::OnOnBattleRewardTaken(bool levelUp) {
    if (levelUp) return; // that has a pop-up of its own
    Service<StatisticTracker> statistics;
    int32_t matches = statistics->GetLabel("MATCHES_TOTAL").Value();
    int32_t wins = statistics->GetLabel("WINS_PER_SESSION").Value();
    if (Service<RateGameModule>()->IsOfferToRateGame(matches, wins)) Service<NotificationGui>()->Show<RateGameScreen>();
}
