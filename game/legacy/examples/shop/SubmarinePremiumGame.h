// The game's earlier purchaser, which asks the store for the products that the shop's items name, and knows no
// experiment groups. No scene carries it.
#pragma once

#include "game/kit/widgets/SpritesDatabase.h"
#include "game/shop/Purchaser.h"
#include "game/ui/shop/PremiumShopVisualData.h"

class Definitions;

namespace Keldrath {

class SubmarinePremiumGame : public Purchaser {
public:
    void OnBuyItem(const ShopItemData& item);
    PremiumShopTabVisualData GetTabVisualData(const PremiumShopItemDef& def) const;
    ShopItemData GetTabItemVisualData(const Ref<PremiumShopItemDef>& def) const;

protected:
    void AddAllProductsFromGameDefinitions(List<Product>& builder) override;
    void AddPurchasedItemById(const String& skuId, const Product& product) override;

private:
    Service<SpritesDatabase> _spritesDatabase;
    Service<Definitions> _definitions;
};

} // namespace Keldrath
