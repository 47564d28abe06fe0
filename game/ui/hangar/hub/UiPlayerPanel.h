// The corner of the main screen that tells who plays: name, level and progress, silver and gold, premium time.
#pragma once

#include "game/kit/players/UiPlayerInfoItem.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"

namespace Keldrath {

class UiPlayerPanel : public engine::Behaviour {
public:
    void SetData();
    void OnProfileClick();
    void OnProfileFriendsClick() { OnProfileClick(); }
    void OnOpenMoneyStoreRealClick();
    void OnOpenMoneyStoreInGameClick();
    void OnOpenKeysStoreClick();
    void OnOpenPremiumStoreClick();
    void OnShowPremiumDetailsClick();

protected:
    void OnEnabled() override;

private:
    void Init();
    void UpdateCurrency();
    void UpdatePremium();
    engine::Routine ShowPremiumTime();
    void UpdatePlayerInfo();

    Ref<engine::Text> _softText, _hardText, _keysText, _materialsText, _premiumText;
    Ref<engine::Image> _expBar;
    Ref<engine::Object> _getPremium, _premiumDetails, _highlight;
    Ref<UiPlayerInfoItem> _playerInfo;
    Colour _colorPremium{1, 0.92f, 0.016f, 1}, _defaultColor;
    Service<MoneyModule> _moneyModule;
    Service<SubmarineRouletteModule> _rouletteModule;
    Service<ExperienceModule> _experienceModule;
    Service<PremiumModule> _premiumModule;
    Service<SharedTime> _sharedTime;
    Service<ILocalization> _localization;
    engine::Running _premiumClock;
    bool initialized = false;
    String premiumDays = "";
};

} // namespace Keldrath
