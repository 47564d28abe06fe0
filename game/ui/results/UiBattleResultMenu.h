// The pop-up after a battle: victory, defeat or draw above two views, the reward and the statistics. The
// MenuLoadedTracker queues it and fills it at once, perhaps long before it shows.
#pragma once

#include "base/Container.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "sharedlogic/layouts/BattleRecords.h"

class BattleResultsModule;
class ILocalization;
class UiBattleRewardMenu;
class UiBattleStatsMenu;

class UiBattleResultMenu : public engine::Behaviour {
public:
    void ShowResults(); // the latest one that waits to be claimed
    void OnClose();

protected:
    void OnStarted() override;
    void OnEnabled() override;

private:
    void SetTitle(const S::BattleResult& result);

    Ref<engine::Text> _titlePanelText;
    Ref<engine::Text> _titlePanelTextBig; // optional
    Ref<engine::Image> _light;
    Colour _winColor{0, 0, 1}, _loseColor{1, 0, 0};
    Ref<engine::CanvasGroup> _resultsCanvas, _rewardsCanvas;
    Ref<UiBattleStatsMenu> _resultsPanel;
    Ref<UiBattleRewardMenu> _rewardsPanel;
    Ref<engine::Object> _capture;
    bool isShow = false; // this battle has counted for the forced advert
    Service<BattleResultsModule> _battleResultsModule;
    Service<ILocalization> _localizationData;
};
