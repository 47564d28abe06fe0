/*
 * Links the store to the item tables by SkuId. The tables give the list of products to ask for,
 * OnBuyItem starts a purchase, and AddPurchasedItemById turns a bought product into a claim in the
 * shared logic. The two visual data methods serve the shop's tabs and add sprites and the store's
 * price.
 */
#include "game/legacy/examples/shop/SubmarinePremiumGame.h"

#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/layouts/EnginePurchaseReceipts.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

COMPONENT(SubmarinePremiumGame, BASE(Purchaser))

void SubmarinePremiumGame::AddAllProductsFromGameDefinitions(List<Product>& builder) {
    for (const Ref<PremiumShopItemDef>& item : _definitions->PremiumShopItemDefs)
        builder.Add(New<engine::Product>({.Id = item->SkuId}));
}

void SubmarinePremiumGame::AddPurchasedItemById(const String& skuId, const Product& product) {
    // An id that no item names is logged and not claimed, so no command goes out for it.
    if (!_definitions->PremiumShopItemDefs.Any([&](const auto& item) { return item->SkuId == skuId; }))
        return Log::Error("Can't find item with SKU: {}", skuId);
    SharedLogicCommand::PremiumShopModule::ClaimItem(skuId, EnginePurchaseReceipts::FromString(product->Receipt));
}

void SubmarinePremiumGame::OnBuyItem(const ShopItemData& item) {
    Log::Info("Buy item {} with skuId {}", item->Name, item->Def->SkuId);
    // This only starts the purchase; the item is claimed in AddPurchasedItemById, where the
    // receipt is at hand.
    BuyProductID(item->Def->SkuId);
}

PremiumShopTabVisualData SubmarinePremiumGame::GetTabVisualData(const PremiumShopItemDef& def) const {
    return PremiumShopTabVisualData::Of(def.TabId, _spritesDatabase->GetSprite(def.Icon));
}

ShopItemData SubmarinePremiumGame::GetTabItemVisualData(const Ref<PremiumShopItemDef>& def) const {
    return New<PremiumShopItemVisualData>(def, GetPriceString(def->SkuId), _spritesDatabase->GetSprite(def->Icon));
}

} // namespace Keldrath
