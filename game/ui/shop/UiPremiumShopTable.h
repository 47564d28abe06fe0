// The cards of one tab of the game's shop. Its template says which kind of card serves which tab.
#pragma once

#include "game/ui/shop/UiPremiumShopTabBody.h"

namespace Keldrath {

struct PremiumShopItemType {
    String tableId = ""; // of a tab
    Ref<UiPremiumShopItem> item;
};

class UiPremiumShopTable : public UiPremiumShopTabBody {
public:
    void AddItems(bool clear, const List<ShopItemData>& items) override;

private:
    List<PremiumShopItemType> itemList;
    Ref<engine::Object> prem1; // what else premium time brings
    String type = "";          // the tab of the last card
};

} // namespace Keldrath
