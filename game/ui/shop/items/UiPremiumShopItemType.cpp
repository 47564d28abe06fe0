#include "game/ui/shop/items/UiPremiumShopItemType.h"

#include "game/analytics/GameStatistics.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/widgets/UIPriceItem.h"
#include "game/shop/Purchaser.h"
#include "game/ui/rewards/DiDuzeredaroDuzuvEvaredUdodiz.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"

namespace Keldrath {

COMPONENT(UiPremiumShopItemType, BASE(UiPremiumShopItem), FIELD(_nameTM), FIELD(_descriptionTM), FIELD(_priceTM),
          FIELD(_selectImage), FIELD(_priceDef), FIELD(_discountImage), FIELD(_bestBuyImage), FIELD(_discountText),
          HANDLER(Select), HANDLER(Deselect))

// ---- what it shows

void UiPremiumShopItemType::Init(const ShopItemData& data) {
    UiPremiumShopItem::Init(data);
    SetName(data);
    SetDescription(data);
    SetDiscount(data);
    isIngamePrice = _submarinePremium->IsItemIngamePrice(data->Def);
    _priceDef->Owner().SetActive(isIngamePrice);
    _priceTM->SetText(isIngamePrice ? String("") : data->Price);
    if (isIngamePrice) _priceDef->SetDef(_submarinePremium->GetItemIngamePrice(data->Def));
}

void UiPremiumShopItemType::SetName(const ShopItemData& data) { _nameTM->SetText(_localization->Get(data->Name)); }

void UiPremiumShopItemType::SetDescription(const ShopItemData& data) {
    _descriptionTM->SetText(_localization->Get(data->Description));
}

void UiPremiumShopItemType::SetDiscount(const ShopItemData& data) {
    int32_t discount = data->Def->Discount;
    _bestBuyImage->Owner().SetActive(discount > 0 && data.As<SubmarinePremiumShopItemVisualData>()->isBestBuy);
    _discountImage->Owner().SetActive(discount > 0);
    if (discount > 0) _discountText->SetText(Format("-{}%", discount));
}

UiPremiumShopItemType::Rewards UiPremiumShopItemType::RewardsOf(const ShopItemData& data) const {
    return _submarinePremium->GetRewards(data->Def->Id);
}

// ---- buying

void UiPremiumShopItemType::OnTryBuy(const ShopItemData& data) {
    GameStatistics::OnPremiumShopItemClick(data->Def->Id);
    Log::Info("Buy item {}", data->Name);
    if (isIngamePrice)
        BuyIngamePriceItem(data);
    else
        BuyPurchaserItem(data);
}

void UiPremiumShopItemType::BuyPurchaserItem(const ShopItemData& data) { _purchaser->BuyProductID(data->Def->SkuId); }

void UiPremiumShopItemType::BuyIngamePriceItem(const ShopItemData& data) {
    Ref<PriceDef> price = _submarinePremium->GetItemIngamePrice(data->Def);
    if (_moneyModule->EnoughMoney(price))
        MessageBoxScreen::Show(ShowMessage(data, *price));
    else
        MessageBoxScreen::ShowNotEnoughMoney(*price);
}

MessageBoxDef UiPremiumShopItemType::ShowMessage(const ShopItemData& data, const PriceDef& price) {
    return AskToBuy(_localization->Get(data->Name), data, price);
}

MessageBoxDef UiPremiumShopItemType::AskToBuy(const String& what, const ShopItemData& data,
                                              const PriceDef& price) const {
    String amount = Format("{}", price.CurrencyAmount), currency = _localization->Get(EnumText(price.CurrencyType));
    return {.Caption = _localization->Get("PremiumShopBuy"),
            .Description = _localization->Format("PremiumShopBuyDescription", {what, amount, currency}),
            .ButtonALabel = _localization->Get("OK"),
            .ButtonBLabel = _localization->Get("CANCEL"),
            .ButtonAAction = [id = data->Def->Id] {
                SharedLogicCommand::SubmarinePremiumShopModule::BuyPremiumItemForHard(id);
            }};
}

bool UiPremiumShopItemType::CheckBerth() const {
    if (_ruzivevedoModule->GetEmptySlot() != -1 || _ruzivevedoModule->SlotAvailableToBuy()) return true;
    MessageBoxScreen::Show({.Caption = _localization->Get("AllSlot"),
                            .Description = _localization->Get("AllSlotDescription"),
                            .ButtonALabel = _localization->Get("OK")});
    return false;
}

void UiPremiumShopItemType::ShowBlueprints(const Rewards& blueprints) {
    auto gui = ContainerHolder::Get().Resolve<Gui>();
    if (blueprints.IsNullOrEmpty() || gui->TopDialog().As<DiDuzeredaroDuzuvEvaredUdodiz>()) return;
    gui->Show<DiDuzeredaroDuzuvEvaredUdodiz>(GuiScreenType::Dialog)->SetDataBlueprints(blueprints);
}

} // namespace Keldrath
