// Base of the cards in the game's shop. An item whose `SkuId` names a price is sold for one of the game's currencies,
// after a question; any other is sold by the store. The kinds differ in what they show.
#pragma once

#include "base/Container.h"
#include "game/kit/framework/MessageBoxDef.h"
#include "game/ui/shop/UiPremiumShopItem.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"

class Definitions;
class ILocalization;
class MoneyModule;
class RuzivevedoModule;
class SubmarinePremiumShopModule;
namespace TavrinLib::PremiumShop {
class Purchaser;
}

namespace Keldrath {

class UIPriceItem;

class UiPremiumShopItemType : public UiPremiumShopItem {
public:
    void Init(const ShopItemData& data) override;
    void Select() { _selectImage->SetEnabled(true); }
    void Deselect() { _selectImage->SetEnabled(false); }

protected:
    using Rewards = List<Ref<ChestsRewardDef>>;

    void OnClickBuy(const ShopItemData& data) override { OnTryBuy(data); }
    virtual void SetName(const ShopItemData& data);
    virtual void SetDescription(const ShopItemData& data);
    virtual void SetDiscount(const ShopItemData& data);
    virtual void OnTryBuy(const ShopItemData& data);
    virtual void BuyIngamePriceItem(const ShopItemData& data);
    virtual MessageBoxDef ShowMessage(const ShopItemData& data, const PriceDef& price); // the question
    virtual void BuyPurchaserItem(const ShopItemData& data);

    MessageBoxDef AskToBuy(const String& what, const ShopItemData& data, const PriceDef& price) const;
    Rewards RewardsOf(const ShopItemData& data) const;
    bool CheckBerth() const; // false, with a message, when a boat would find no place
    static void ShowBlueprints(const Rewards& blueprints);

    Ref<engine::Text> _nameTM, _descriptionTM;
    Service<SubmarinePremiumShopModule> _submarinePremium;
    Service<ILocalization> _localization;
    Service<Definitions> _definitions;

private:
    Ref<engine::Text> _priceTM, _discountText;
    Ref<UIPriceItem> _priceDef;
    Ref<engine::Image> _selectImage, _discountImage, _bestBuyImage;
    Service<TavrinLib::PremiumShop::Purchaser> _purchaser;
    Service<MoneyModule> _moneyModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
};

} // namespace Keldrath
