// The cards of one of the shop's tabs, all from one template.
#pragma once

#include "game/ui/shop/UiPremiumShopItem.h"

class UiPremiumShopTabBody : public engine::Behaviour {
public:
    Event<const ShopItemData&> OnBuy; // a card was pressed
    virtual void AddItems(bool clear, const List<ShopItemData>& items);

protected:
    void Clear();
    void AddItem(const UiPremiumShopItem& prefab, const ShopItemData& data);

private:
    Ref<UiPremiumShopItem> _itemPrefab;
    Ref<engine::Object> _itemsContainer;
};
