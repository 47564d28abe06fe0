// The shop's cards that sell an amount of something: gold, silver, keys, days of premium, blueprints.
#pragma once

#include "game/ui/shop/items/UiPremiumShopItemType.h"

namespace Keldrath {

class UiPremiumShopItemTypeHard : public UiPremiumShopItemType {
protected:
    void SetName(const ShopItemData& data) override;
};

class UiPremiumShopItemTypeSoft : public UiPremiumShopItemType {
protected:
    void SetName(const ShopItemData& data) override;
    MessageBoxDef ShowMessage(const ShopItemData& data, const PriceDef& price) override;

private:
    String amount = "";
};

class UiPremiumShopItemTypeKey : public UiPremiumShopItemType {
protected:
    void SetDescription(const ShopItemData& data) override;
};

class UiPremiumShopItemTypePremium : public UiPremiumShopItemType {
protected:
    void SetName(const ShopItemData& data) override;
};

class UiPremiumShopItemTypeMaterial : public UiPremiumShopItemType {
protected:
    void SetDescription(const ShopItemData& data) override;
    MessageBoxDef ShowMessage(const ShopItemData& data, const PriceDef& price) override;

private:
    bool isBlueprint = false; // then the purchase ends with the reward pop-up
};

} // namespace Keldrath
