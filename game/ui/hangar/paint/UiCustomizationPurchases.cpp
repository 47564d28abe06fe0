/*
 * Prices the selected paint or decal, shows whether the player can afford it, and runs the dialogs
 * that install it, remove it or top up missing paint. SetPrice and SetButtonState draw the item
 * they are given, while the TryToUpgrade methods act on _selectedConsumableId and on the
 * ButtonState left by SetButtonState, so the button must match the selection before a click is
 * handled. Equipping and removing go through Confirm, then a SharedLogicCommand, then
 * RefreshSelectedItem. Buying missing paint uses an offer box instead, keeps the selection and
 * starts the equip path again.
 */
#include "game/ui/hangar/paint/UiCustomizationController.h"

#include "game/ui/hangar/workshop/MessageBoxBuyBlueprintScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

namespace Keldrath {

static Ref<PriceDef> PriceFor(const String& itemId, MoneyType currency, int amount) {
    return New<PriceDef>({.Id = itemId, .CurrencyType = currency, .CurrencyAmount = amount, .TargetType = itemId});
}

PaintPrices UiCustomizationController::Prices() const {
    // The rarity is that of _selectedConsumableId, not of an item passed by the caller, so the
    // selection must already be the item being drawn when SetPrice or SetButtonState runs.
    return {*_settings, *_customizationModule->GetActiveSubDef(),
            _customizationModule->GetColorDefById(_selectedConsumableId)->Rarity};
}

// ---- price and button

void UiCustomizationController::SetPrice(const UiConsumableItem& item) {
    const Colour enough, missing(1, 0.42f, 0.43f, 1);
    const String& id = item.Data().ItemId;
    bool isPaint = item.Data().State == ConsumableItemState::Color;
    PaintPrices prices = Prices();
    Ref<PriceDef> money = isPaint ? PriceFor(id, MoneyType::MoneyTypeIngame, prices.Silver())
                                  : PriceFor(id, MoneyType::MoneyTypeReal, prices.GoldForDecal());
    PricePanelCtx->SoftPriceItem->SetDef(money);
    PricePanelCtx->SoftPriceText->SetColour(_moneyModule->EnoughMoney(money) ? enough : missing);
    // Switched both ways, because the same panel serves paints and decals. A decal costs only
    // gold, so its paint row is hidden before the early return.
    PricePanelCtx->ColorPriceItem->Owner().SetActive(isPaint);
    if (!isPaint) return;
    PricePanelCtx->ColorPriceItem->SetCustomizationPrice(item.Data().Icon, prices.Units(), "PriceLabel");
    PricePanelCtx->ColorPriceItem->SetIconColor(TintOf(id));
    PricePanelCtx->ColorPriceText->SetColour(_customizationModule->EnoughColor(id, prices.Units()) ? enough : missing);
}

void UiCustomizationController::SetButtonState(const UiConsumableItem& item) {
    const ConsumableItemRenderData& data = item.Data();
    // Checked before price and compatibility, so an item already on the boat can be taken off even
    // when the player could not pay for it again.
    if (data.ItemId == EquippedId() || data.ItemId == CustomizationModule::DEFAULT) {
        ButtonState = InstallButtonState::TakeOff;
        return _uiColorButtonInstall->SetView(ButtonColor::Green, "ModuleTakeOffButton");
    }
    PaintPrices prices = Prices();
    bool canPay = ShowsPaints() ? _customizationModule->EnoughColor(data.ItemId, prices.Units()) &&
                                      _moneyModule->EnoughMoney(MoneyType::MoneyTypeIngame, prices.Silver())
                                : _moneyModule->EnoughMoney(MoneyType::MoneyTypeReal, prices.GoldForDecal());
    // Lack of money turns the button red but leaves the state at Install. A click then still
    // reaches the TryToUpgrade methods, which offer the missing paint or say what is short.
    ButtonState = data.Uncompatible ? InstallButtonState::Uncompatible : InstallButtonState::Install;
    _uiColorButtonInstall->SetView(canPay && !data.Uncompatible ? ButtonColor::Blue : ButtonColor::Red,
                                   "ModuleInstallButton");
}

void UiCustomizationController::Confirm(const String& question, std::function<void()> yes, std::function<void()> no) {
    // The actions run from the buttons of the box, so a caller must put whatever depends on the
    // answer into yes or no, not after the call.
    MessageBoxScreen::Show({.Caption = _localization->Get("ARE YOU SURE?"),
                            .Description = question,
                            .ButtonALabel = _localization->Get("OK"),
                            .ButtonBLabel = _localization->Get("CANCEL"),
                            .ButtonAAction = Bound(this, std::move(yes)),
                            .ButtonBAction = Bound(this, std::move(no))});
}

void UiCustomizationController::RefreshSelectedItem() {
    _selectedConsumableId = "";
    UpdateStorage(false);
}

// ---- paint

void UiCustomizationController::TryToUpgradeColor() {
    if (ButtonState == InstallButtonState::TakeOff)
        return Confirm(_localization->Get("removeColorQuestion"),
                       [this] { RemoveColor(_customizationModule->GetActiveSubDef()->Id); });
    int selectedColorPrice = Prices().Units(), selectedSoftPrice = Prices().Silver();
    // Only the shortfall is offered: a price of 30 units with 18 in stock gives missing = 12,
    // while a stock of 30 or more gives zero or less and falls through. Paint is checked before
    // silver, so a player short of both sees the paint offer first.
    if (int missing = selectedColorPrice - _customizationModule->GetColorAmount(_selectedConsumableId); missing > 0)
        return OfferMissingPaint(missing);
    if (!_moneyModule->EnoughMoney(MoneyType::MoneyTypeIngame, selectedSoftPrice))
        return MessageBoxBuyBlueprintScreen::ShowNotEnoughSilver();
    // Both prices are copied into the lambda, so the command is sent the same amounts that the
    // question quotes.
    auto paint = [=, this] {
        SharedLogicCommand::CustomizationModule::EquipColor(_selectedConsumableId, selectedColorPrice,
                                                            selectedSoftPrice);
        RefreshSelectedItem();
    };
    // Cancelling here has to call ResetVisualStateToEquiped. The removal and decal questions pass
    // no such action.
    Confirm(_localization->Format("equipColorQuestion",
                                  {Format("{}", selectedColorPrice), Format("{}", selectedSoftPrice)}),
            paint, [this] { ResetVisualStateToEquiped(); });
}

void UiCustomizationController::OfferMissingPaint(int colorPrice) {
    const String& id = _selectedConsumableId;
    // The text may stand anywhere in the id, not just at its start.
    if (id.View().find("ny_color") != std::string_view::npos) { // an event's paint is not for sale
        MessageBoxScreen::Show({.Caption = _localization->Get("notEnoughColor"),
                                .Description = _localization->Get("notEnoughEventColorDesc2"),
                                .ButtonALabel = _localization->Get("OK")});
        return;
    }
    MessageBoxBuyBlueprintDef offer;
    offer.Caption = _localization->Get("notEnoughColor");
    offer.Description = _localization->Get("notEnoughColorDesc1");
    offer.Description2 = _localization->Get("notEnoughColorDesc2");
    offer.ButtonALabel = _localization->Get("CANCEL");
    offer.ButtonBLabel = _localization->Get("BUY");
    // Here colorPrice is the number of missing units, not the paint's full price: with 12 missing,
    // the gold is worked out for 12.
    offer.Price = PriceFor(id, MoneyType::MoneyTypeReal, Prices().GoldForUnits(colorPrice));
    // The price object is captured, so the gold charged is the gold shown. Button B buys here,
    // whereas in Confirm button A is the one that agrees.
    offer.ButtonBAction = Bound(this, [this, price = offer.Price, colorPrice] { BuyColorForGold(price, colorPrice); });
    Ref<MessageBoxBuyBlueprintScreen> box =
        MessageBoxBuyBlueprintScreen::Show(offer, ColorMap->ColorIconMap.GetOr(id, nullptr));
    box->SetAmount(colorPrice);
    box->SetIconColor(TintOf(id));
}

void UiCustomizationController::BuyColorForGold(const Ref<PriceDef>& price, int colorPrice) {
    // Gold is first checked here, since the offer appears whether or not the player can pay for
    // it.
    if (!_moneyModule->EnoughMoney(price)) return static_cast<void>(MessageBoxScreen::ShowNotEnoughMoney(*price));
    SharedLogicCommand::CustomizationModule::BuyColorForReal(_selectedConsumableId, colorPrice, price->CurrencyAmount);
    UpdateStorage(true);
    // Starts again from the top with the selection kept: the shortfall is counted anew, then
    // silver is checked and the equip question asked. If GetColorAmount has not risen by now, the
    // same offer comes back.
    TryToUpgradeColor();
}

void UiCustomizationController::RemoveColor(const String& boatId) {
    SharedLogicCommand::CustomizationModule::RemoveColor(boatId);
    RefreshSelectedItem();
}

// ---- decals

void UiCustomizationController::TryToUpgradeDecal() {
    if (ButtonState == InstallButtonState::TakeOff)
        return Confirm(_localization->Get("removeDecalQuestion"),
                       [this] { RemoveDecal(_customizationModule->GetActiveSubDef()->Id); });
    // An incompatible decal stops here without a message; the button's state is the only guard in
    // this method.
    if (ButtonState != InstallButtonState::Install) return;
    Ref<PriceDef> hardPrice = PriceFor(_selectedConsumableId, MoneyType::MoneyTypeReal, Prices().GoldForDecal());
    if (!_moneyModule->EnoughMoney(hardPrice))
        return static_cast<void>(MessageBoxScreen::ShowNotEnoughMoney(*hardPrice));
    String question = _localization->Format("equipDecalQuestion", {Format("{}", hardPrice->CurrencyAmount)});
    Confirm(question, [this, hardPrice] {
        // Looked up only once the player agrees. The command needs the decal's own limits
        // (faction, country, type, specialization, boat) besides its id and price.
        Ref<SubmarineDecalsDef> decal = _customizationModule->GetDecalDefById(_selectedConsumableId);
        SharedLogicCommand::CustomizationModule::EquipDecals(_selectedConsumableId, hardPrice->CurrencyAmount,
                                                             decal->Faction, decal->Country, decal->BoatType,
                                                             decal->Specialization, decal->Boat);
        RefreshSelectedItem();
    });
}

void UiCustomizationController::RemoveDecal(const String& boatId) {
    SharedLogicCommand::CustomizationModule::RemoveDecal(boatId);
    RefreshSelectedItem();
}

} // namespace Keldrath
