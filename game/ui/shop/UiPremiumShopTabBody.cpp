#include "game/ui/shop/UiPremiumShopTabBody.h"

COMPONENT(UiPremiumShopTabBody, FIELD(_itemPrefab), FIELD(_itemsContainer))

void UiPremiumShopTabBody::AddItems(bool clear, const List<ShopItemData>& items) {
    if (clear) Clear();
    for (const ShopItemData& data : items) AddItem(*_itemPrefab, data);
}

void UiPremiumShopTabBody::Clear() {
    for (const auto& item : _itemsContainer->All<UiPremiumShopItem>(engine::Down, engine::AlsoInactive))
        item->Owner().Destroy();
}

void UiPremiumShopTabBody::AddItem(const UiPremiumShopItem& prefab, const ShopItemData& data) {
    Ref<engine::Object> card = prefab.Owner().Copy({.parent = _itemsContainer});
    card->SetName(data->Def->Id);
    auto item = card->Find<UiPremiumShopItem>(engine::Own, engine::AlsoInactive);
    item->OnClick.Subscribe(this, [this, data] { OnBuy(data); });
    item->Init(data);
}
