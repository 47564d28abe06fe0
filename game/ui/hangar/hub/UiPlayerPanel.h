// The corner of the main screen that tells who plays: name, level and progress, silver and gold, premium time.
#pragma once

#include "game/services/ILocalization.h"
#include "game/services/SharedTime.h"
#include "game/sharedlogic/modules/ExperienceModule.h"
#include "game/sharedlogic/modules/MoneyModule.h"
#include "game/sharedlogic/modules/PlayerIdentity.h"
#include "game/sharedlogic/modules/PremiumModule.h"
#include "game/ui/hangar/hub/UiRankView.h"

namespace Keldrath {

class UiPlayerPanel : public engine::Behaviour {
public:
    void SetData();
    void OnProfileClick();
    void OnOpenMoneyStoreRealClick();
    void OnOpenMoneyStoreInGameClick();
    void OnOpenPremiumStoreClick();
    void OnShowPremiumDetailsClick();

protected:
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    void Init();
    void UpdateCurrency();
    void UpdatePremium();
    void UpdatePlayerInfo();

    Ref<engine::Text> _softText, _hardText, _keysText, _materialsText, _nameText, _premiumText;
    Ref<engine::Image> _avatar, _expBar;
    Ref<engine::Object> _getPremium, _premiumDetails, _highlight;
    Ref<UiRankView> _rank;
    Colour _colorPremium{1, 0.92f, 0.016f, 1}, _defaultColor;
    Service<MoneyModule> _moneyModule;
    Service<ExperienceModule> _experienceModule;
    Service<PremiumModule> _premiumModule;
    Service<PlayerIdentity> _playerIdentity;
    Service<SharedTime> _sharedTime;
    Service<ILocalization> _localization;
    Service<SpritesDatabase> _spritesDatabase;
    bool initialized = false;
    String premiumDays = "";
};

} // namespace Keldrath
