/*
 * Queues the pop-up when rewards are unclaimed, and swaps its panel for the reward queue once the
 * base class has claimed. The queue calls back when it is done, and that closes the pop-up.
 */
#include "game/ui/daily/UiDailyRewardScreen.h"

#include "game/ui/rewards/UiChestRewardQueueScreen.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"

COMPONENT(UiDailyRewardScreen, BASE(DailyRewardClaim), FIELD(_capture), FIELD(_gameRewardPanel), FIELD(_screen),
          HANDLER(Close))

void UiDailyRewardScreen::QueueIfDue() {
    Container& services = ContainerHolder::Get();
    if (services.Resolve<RuzivevedoDailyRewardsModule>()->hasUnclaimedRewards())
        services.Resolve<NotificationGui>()->Show<UiDailyRewardScreen>();
}

void UiDailyRewardScreen::OnStarted() {
    // The base class subscribes to purchases but sets no first state, so the buttons are set here.
    UpdateRewards();
    _capture->SetActive(true);
}

void UiDailyRewardScreen::ShowScreenRewardClaimed(const List<Ref<ChestsRewardDef>>& rewards) {
    _screen->SetDataQueue(rewards);
    _screen->Show([this] { Close(); });
    _gameRewardPanel->SetActive(false);
}

void UiDailyRewardScreen::Close() { _notificationGui->Close(Ref<UiDailyRewardScreen>(this)); }
