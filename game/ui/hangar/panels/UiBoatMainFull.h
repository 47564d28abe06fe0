// The header of a boat with its fatigue: strength bar, what it earns now, the time until it is rested, and the button
// that repairs it at once, for money or for watching a video.
#pragma once

#include "engine/core/Routine.h"
#include "engine/ui/widgets/Button.h"
#include "game/analytics/AdsManager.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/hangar/panels/UiBoatMainBase.h"
#include "sharedlogic/modules/MoneyModule.h"

namespace Keldrath {

class UiBoatMainFull : public UiBoatMainBase {
public:
    void Init() override;
    void ShowMainDefaultBoat(const String& itemId) override;
    void ShowMainStatsBoat(const Ref<SubmarineItem>& item) override;

    void OnButtonClick();
    void OnFreeFatigueClicked(const Ref<SubmarineItem>& item);
    void OnDescriptionClick();
    void OnDaylyBonusClick();

protected:
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    void OnUpdateRestore(int32_t slot);
    Ref<RuzivevedoFatigueDef> FatigueRow() const;  // of how tired it is; without one it counts as rested
    float RestedShare(float levelsOver = 0) const; // by levels
    float CalculatePercentTime() const;            // with what of the present one is over
    void ShowProgress();
    void ShowReward(float coefficient);
    void SetBar(float share);
    void SetPositoinXpPanel(float share);
    void SetRestoreButton();
    bool HasFreeRepair() const; // for a video
    void ShowRepairSign();
    void SetViewAfterRestore();
    void ShowServiseable(bool isRested);
    engine::Routine Countdown();
    List<Ref<PriceDef>> GetRepairPrice() const;
    void OnTryToResetFatigue();
    void ResetFatigue(bool free);
    void StopCountdown();

    Ref<engine::Image> _boatBackImage, _boatStrenghtFill, _imageButton;
    Ref<engine::Text> _boatXpValue, _boatTimeRestoreText;
    Ref<engine::UiTransform> _xpPanel;
    Ref<engine::Button> _boatRestoreButton;
    Ref<engine::Object> _boatServiseableInfo;
    Ref<engine::Sprite> _moneySprite, _adsSprite;
    Colour defaultColor, changeColor;

    Service<AdsManager> _adsManager;
    Service<SharedTime> _sharedTime;
    Service<MoneyModule> _moneyModule;

    int fullTimeRepair = 0, timeRepair = 0; // seconds
    Ref<SubmarineItem> itemSelected;
    float wightParent = 0;
    engine::Running _countdown;
};

} // namespace Keldrath
