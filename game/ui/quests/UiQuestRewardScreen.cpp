/*
 * Runs the clock of the daily rewards tab, showing the time left until the new day. Enabling the
 * page refreshes the module's time and starts the countdown, and each claim restarts it. When it
 * runs out, the module is refreshed again and both reward views are redrawn.
 */
#include "game/ui/quests/UiQuestRewardScreen.h"

#include "game/ui/daily/UiDailyRewardList.h"
#include "game/ui/rewards/UiChestRewardQueueScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"

namespace Keldrath {

COMPONENT(UiQuestRewardScreen, BASE(UiQuestScreen), FIELD(_time))
COMPONENT(UiQuestRewardPage, BASE(DailyRewardClaim))

void UiQuestRewardScreen::OnEnabled() {
    SharedLogicCommand::RuzivevedoDailyRewardsModule::RefreshTime();
    _dailyRewardsModule->onClaimed.Subscribe(this, &UiQuestRewardScreen::SetEndTime);
    SetEndTime();
}

void UiQuestRewardScreen::OnDisabled() {
    // The service may already be gone when the page is disabled, hence the check.
    if (_dailyRewardsModule) _dailyRewardsModule->onClaimed.Unsubscribe(this);
    StopRoutines();
}

TimeSpan UiQuestRewardScreen::GetTimeForEnd(DateTime now) const { return _dailyRewardsModule->TimeToNewDay(now); }

void UiQuestRewardScreen::SetEndTime() {
    // Stops the previous countdown first, so that two never write to the label at once.
    _timer.Stop();
    _timer = StartRoutine(CountDown());
}

engine::Routine UiQuestRewardScreen::CountDown() {
    bool isDue = false;
    // The time left is read from the clock on each pass, so delays between passes do not add up.
    // isDue turns true only after a pass, so a countdown that starts at zero ends without a
    // refresh.
    for (TimeSpan left; (left = GetTimeForEnd(_sharedTime->Now())).Ticks > 0; isDue = true) {
        auto seconds = static_cast<int64_t>(left.TotalSeconds());
        // 3725 seconds become 01, 02 and 05; hours are not wrapped at 24.
        _time->SetText(_localizationData->Format(
            "DailyRewardTimer",
            {Format("{:02}", seconds / 3600), Format("{:02}", seconds / 60 % 60), Format("{:02}", seconds % 60)}));
        co_await engine::Seconds(1);
    }
    _time->SetText("");
    if (!isDue) co_return;
    // Must precede the two updates, which are to show the new day's state.
    SharedLogicCommand::RuzivevedoDailyRewardsModule::RefreshTime();
    Find<UiQuestRewardPage>()->UpdateRewards();
    Find<UiDailyRewardList>(engine::Down)->UpdateRewards();
}

void UiQuestRewardPage::ShowScreenRewardClaimed(const List<Ref<ChestsRewardDef>>& rewards) {
    UiChestRewardQueueScreen::AnnounceEach(rewards);
    UpdateRewards();
}

} // namespace Keldrath
