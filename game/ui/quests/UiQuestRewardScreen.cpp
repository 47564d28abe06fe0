#include "game/ui/quests/UiQuestRewardScreen.h"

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
    if (_dailyRewardsModule) _dailyRewardsModule->onClaimed.Unsubscribe(this);
    StopRoutines();
}

TimeSpan UiQuestRewardScreen::GetTimeForEnd(DateTime now) const { return _dailyRewardsModule->TimeToNewDay(now); }

void UiQuestRewardScreen::SetEndTime() {
    _timer.Stop();
    _timer = StartRoutine(CountDown(static_cast<int64_t>(GetTimeForEnd(_sharedTime->Now()).TotalSeconds())));
}

engine::Routine UiQuestRewardScreen::CountDown(int64_t endTime) {
    for (; endTime > 0; endTime--) {
        _time->SetText(_localizationData->Format(
            "DailyRewardTimer",
            {Format("{:02}", endTime / 3600), Format("{:02}", endTime / 60 % 60), Format("{:02}", endTime % 60)}));
        co_await engine::Seconds(1);
    }
    _time->SetText("");
}

void UiQuestRewardPage::ShowScreenRewardClaimed(const List<Ref<ChestsRewardDef>>& rewards) {
    UiChestRewardQueueScreen::AnnounceEach(rewards);
    UpdateRewards();
}

} // namespace Keldrath
