#include "game/ui/shop/UiPremiumShopTable.h"

namespace Keldrath {

DATA(PremiumShopItemType, FIELD(tableId), FIELD(item))
COMPONENT(UiPremiumShopTable, BASE(UiPremiumShopTabBody), FIELD(itemList), FIELD(prem1))

void UiPremiumShopTable::AddItems(bool clear, const List<ShopItemData>& items) {
    if (clear) Clear();
    for (const ShopItemData& data : items) {
        PremiumShopItemType kind =
            itemList.Find([&](const PremiumShopItemType& entry) { return entry.tableId == data->Def->TabId; });
        type = kind.tableId;
        AddItem(*kind.item, data);
    }
    if (type == ShopTab::PremiumSub) prem1->SetActive(true);
}

} // namespace Keldrath
