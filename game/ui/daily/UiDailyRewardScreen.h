// The pop-up of the day's first visit to the hangar: the week, and after the claim its rewards one by one.
#pragma once

#include "game/kit/framework/NotificationGui.h"
#include "game/ui/daily/DailyRewardClaim.h"

class UiChestRewardQueueScreen;

class UiDailyRewardScreen : public DailyRewardClaim {
public:
    static void QueueIfDue(); // among the pop-ups
    void Close();

protected:
    void OnStarted() override;
    void ShowScreenRewardClaimed(const List<Ref<ChestsRewardDef>>& rewards) override;

private:
    Ref<engine::Object> _capture, _gameRewardPanel;
    Ref<UiChestRewardQueueScreen> _screen;
    Service<NotificationGui> _notificationGui;
};
