// The daily rewards' own screen, which any game can use: one reward view for each day of the table, and buttons that
// claim through the game's IDailyRewardsConcreteGameInterface. Only the example shows it.
#pragma once

#include "game/kit/framework/NotificationGui.h"
#include "game/ui/hangar/hub/IDailyRewardsConcreteGameInterface.h"
#include "game/ui/rewards/ChestsRewardVisualizer.h"

// A reward view that can also show the state of its day.
class IDailyRewardItem {
public:
    virtual ~IDailyRewardItem() = default;
    virtual void SetData(const DailyRewardsVisualData& data) = 0;
};

class UiDailyRewards : public engine::Behaviour {
public:
    virtual void LoadRewards();
    virtual void OnClaimClick() { Claim(false); }
    void OnDoubleRewardClick();
    void OnResetClick();
    virtual void OnBack() { _notificationGui->Close(Ref<UiDailyRewards>(this)); }

protected:
    void OnStarted() override { LoadRewards(); }

private:
    void Claim(bool withBonus);

    Ref<engine::Transform> _dailyRewardContainer;
    String _style = "daily_reward"; // its preset is an IDailyRewardItem

    Service<List<Ref<DailyRewardsDef>>> _dailyRewardsDefs;
    Service<List<Ref<ChestsRewardDef>>> _chestRewardsDefs;
    Service<IDailyRewardsConcreteGameInterface> _gameApi;
    Service<NotificationGui> _notificationGui;
    Service<ChestsRewardVisualizer> _ChestsRewardVisualizer;
};
