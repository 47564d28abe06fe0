// The corner of the main screen that tells who plays: name, level and progress, silver and gold, premium time.
#pragma once

#include "game/services/gameserver/SharedTime.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/hangar/hub/UiRankView.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PremiumModule.h"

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
