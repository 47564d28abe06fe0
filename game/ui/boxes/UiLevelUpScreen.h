// A new level: the old rank, the new one, and a box to open. After it, a video opens a second one. The level counts as
// claimed once its box is open; until then the hangar shows this pop-up at every visit.
#pragma once

#include "game/kit/framework/NotificationGui.h"
#include "game/ui/boxes/PageBeneath.h"
#include "game/ui/boxes/UiSubmarineRouletteMechanic.h"
#include "sharedlogic/tables/RewardDefs.h"

namespace Keldrath {
class AdsManager;
}

class UiLevelUpScreen : public engine::Behaviour {
public:
    static void Queue(int32_t level); // among the pop-ups, unless it is there already

    void SetData(int32_t level, const Ref<PirateBoxChestDef>& box);
    void ToggleOtherPanels(bool on);
    void OnFreeBoxClicked();

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void OpenBox();
    String SourceType() const;
    void Close();

    Ref<engine::Text> _titlePanelText, _titlePanelTextBig; // the second is optional
    Ref<engine::Text> _levelText, _levelOld;
    Ref<engine::Image> _chestIcon, _rankIcon, _rankOld;
    Ref<engine::Button> _takeButton;
    Ref<engine::Object> _levelUpPanel, _capture;
    Ref<UiSubmarineRouletteMechanic> _roulette;
    Ref<engine::Transform> _rouletteContainer;
    Ref<PirateBoxChestDef> _box;
    PageBeneath _beneath;
    int32_t _levelToClaim = 0;
    bool _isAdsShow = false; // the video was used, or refused

    Service<NotificationGui> _notificationGui;
    Service<SpritesDatabase> _spritesDatabase;
    Service<Keldrath::AdsManager> _adsManager;
    Service<ILocalization> _localizationData;
};
