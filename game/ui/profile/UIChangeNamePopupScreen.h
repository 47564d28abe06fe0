// A new name, of which the first is free, and below it the picker of the title. Show it as a dialog, then call
// `UpdateView`.
#pragma once

#include "engine/ui/widgets/InputField.h"
#include "game/kit/widgets/UIColorButtonPrice.h"
#include "game/net/chat/IBadWordFilter.h"
#include "game/ui/profile/UIProfilePopupScreen.h"

class MoneyModule;
class PlayerIdentity;
class PlayerTitlesModule;

class UIChangeNamePopupScreen : public UIProfilePopupScreen {
public:
    void UpdateView();

protected:
    void OnCreated() override;

private:
    void SetupTitles();
    void OnInputFieldValueChanged();
    String ObjectionTo(const String& name); // the key of a text; null for a good name
    void UpdateNameChangePrice();
    void OnNameChangeApplyClicked();
    bool CanPay();

    Ref<engine::InputField> _inputField;
    Ref<engine::Button> _applyChangeNameButton;
    Ref<engine::Text> _textInputHelper, _textFreeFirstTime;
    Ref<Keldrath::UIColorButtonPrice> _uiColorButtonPrice;

    Service<PlayerIdentity> _playerIdentityModule;
    Service<PlayerTitlesModule> _titlesModule;
    Service<MoneyModule> _moneyModule;
    Service<TavrinLib::ChatClient::IBadWordFilter> _badWordFilter;
    Service<ILocalization> _localization;
    bool paid = true; // the next name costs something
};
