// The end of a season: how it went, and the button that claims its box, whose roulette then plays. SeasonWatch queues
// one for each season that is not yet claimed.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/ui/boxes/PageBeneath.h"
#include "game/ui/leagues/UiLeagueRewardMenu.h"

class UiSubmarineRouletteMechanic;

class UiLeagueResultMenu : public engine::Behaviour {
public:
    void SetData(const Ref<S::SeasonEndInfo>& info);
    int32_t Season() const { return _seasonEndInfo ? _seasonEndInfo->Season : 0; }

private:
    void OpenBox();
    void Close();

    Ref<UiLeagueRewardMenu> _rewardsPanel;
    Ref<UiSubmarineRouletteMechanic> _roulette; // its template, then the copy
    Ref<engine::Transform> _rouletteContainer;
    Ref<engine::Button> _startRouletteButton;
    Ref<engine::Object> _capture;
    PageBeneath _beneath;

    Service<NotificationGui> _notificationGui;
    Service<LeaguesModule> _leaguesModule;
    Ref<S::SeasonEndInfo> _seasonEndInfo;
};
