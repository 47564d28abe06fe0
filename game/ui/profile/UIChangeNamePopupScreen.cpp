/*
 * Lets the player rename himself and choose a title. UpdateView fills the input with the present
 * name, hands the titles to the grid and then sets the price, which ends by checking the input.
 * From there each change of the text runs the same check and redraws the hint and the button.
 * Renaming and title changes go out as shared logic commands, and the price is read again after a
 * rename.
 */
#include "game/ui/profile/UIChangeNamePopupScreen.h"

#include "game/kit/framework/MessageBoxScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PlayerTitlesModule.h"

COMPONENT(UIChangeNamePopupScreen, BASE(UIProfilePopupScreen), FIELD(_inputField), FIELD(_applyChangeNameButton),
          FIELD(_textInputHelper), FIELD(_textFreeFirstTime), FIELD(_uiColorButtonPrice))

void UIChangeNamePopupScreen::OnCreated() {
    UIProfilePopupScreen::OnCreated();
    _applyChangeNameButton->OnClick.Subscribe(this, &UIChangeNamePopupScreen::OnNameChangeApplyClicked);
    _inputField->OnChange.Subscribe(this, &UIChangeNamePopupScreen::OnInputFieldValueChanged);
}

void UIChangeNamePopupScreen::UpdateView() {
    _canvasGroup->SetInteractable(true);
    _inputField->SetText(_playerIdentityModule->PlayerName());
    SetupTitles();
    UpdateNameChangePrice();
}

// Unlocked titles come first, then the locked ones, which carry isUnlocked = false so that their
// cells show the lock and explain it on a tap.
void UIChangeNamePopupScreen::SetupTitles() {
    auto worn = _titlesModule->Title();
    std::vector<UISelectableDef> defs;
    for (const Ref<S::PlayerTitleDef>& title : _titlesModule->GetUnlockedTitles()) {
        bool isWorn = worn && worn->Id == title->Id;
        defs.push_back({.DefObject = title, .isSelected = isWorn, .isCurrentElement = isWorn});
    }
    for (const Ref<S::PlayerTitleDef>& title : _titlesModule->GetLockedTitles())
        defs.push_back({.DefObject = title, .isUnlocked = false});
    // A tap on the worn title arrives with selected false and removes it; no id is needed for
    // that, since one title at most is worn.
    auto onSelected = [](const String& id, bool selected, const String&) {
        if (selected)
            SharedLogicCommand::PlayerTitlesModule::SetTitle(id);
        else
            SharedLogicCommand::PlayerTitlesModule::RemoveCurrentTitle();
    };
    _uiSelectableElementsGrid.SetupElements(defs, onSelected, 0);
}

// The first objection wins. Length is measured before trimming, so spaces count: 19 characters
// pass, 20 are too long, and 20 spaces are reported as too long rather than empty.
String UIChangeNamePopupScreen::ObjectionTo(const String& name) {
    constexpr size_t LongestName = 19;
    if (name.Length() > LongestName) return "ui_profile_nameIsTooLong";
    if (name.Trim().IsNullOrEmpty()) return "profile_name_empty";
    // The filter gets a copy, so the text being judged stays as the player typed it.
    String filtered = name;
    for (const auto& [reason, count] : _badWordFilter->Filter(filtered, EngineSystemLanguage::English))
        if (count != 0) return Format("ui_profile_{}", EnumText(reason));
    return nullptr;
}

bool UIChangeNamePopupScreen::CanPay() {
    return _moneyModule->EnoughMoney(_playerIdentityModule->GetChangeNamePriceDef());
}

// The unchanged name is no error: it shows no hint, yet the button stays off because there is
// nothing to apply.
void UIChangeNamePopupScreen::OnInputFieldValueChanged() {
    bool changed = _inputField->Text() != _playerIdentityModule->PlayerName();
    String objection = changed ? ObjectionTo(_inputField->Text()) : String();
    bool acceptable = changed && objection.IsNull();
    _textInputHelper->SetEnabled(!objection.IsNull());
    _textInputHelper->SetText(objection.IsNull() ? String("") : _localization->Get(objection));
    acceptable ? _uiColorButtonPrice->Enable() : _uiColorButtonPrice->Disable();
    _applyChangeNameButton->SetInteractable(acceptable);
    // Green is free, yellow is payable and gray is too dear. A good name the player cannot pay for
    // looks gray but keeps its button live, so that a tap can tell him he lacks the money.
    ButtonColor colour = !paid ? ButtonColor::Green : CanPay() ? ButtonColor::Yellow : ButtonColor::Gray;
    _uiColorButtonPrice->SetView(acceptable ? colour : ButtonColor::Gray);
}

void UIChangeNamePopupScreen::UpdateNameChangePrice() {
    Ref<S::PriceDef> price = _playerIdentityModule->GetChangeNamePriceDef();
    // Must be set before the check at the end, which picks the button's colour by it.
    paid = price->CurrencyAmount > 0;
    _uiColorButtonPrice->SetPrice(price);
    _textFreeFirstTime->SetText(paid ? String("") : _localization->Get("ui_profile_changeNameFreeFirstTime"));
    OnInputFieldValueChanged();
}

void UIChangeNamePopupScreen::OnNameChangeApplyClicked() {
    if (_inputField->Text() == _playerIdentityModule->PlayerName()) return;
    // Asked again at the tap, because the balance may have changed since the text was last
    // checked.
    if (paid && !CanPay()) {
        Keldrath::MessageBoxScreen::ShowNotEnoughMoney(*_playerIdentityModule->GetChangeNamePriceDef());
        return Gui->Close(*this);
    }
    SharedLogicCommand::PlayerIdentity::SetPlayerName(_inputField->Text());
    // The next rename may cost something where this one was free, so price, hint and button are
    // brought up to date.
    UpdateNameChangePrice();
}
