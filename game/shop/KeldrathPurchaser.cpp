/*
 * Translates between the plain product ids of the game's tables and the ids that the store sells
 * to group B. Prices and purchases go to the store under the mapped id; a delivered purchase loses
 * the group sign before it is claimed, while analytics gets the id as it was sold.
 */
#include "game/shop/KeldrathPurchaser.h"

#include "game/analytics/AbTesting.h"
#include "game/analytics/GameStatistics.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

COMPONENT(KeldrathPurchaser, BASE(Purchaser))

static constexpr const char *PackagePrefix = "com.zelkora.keldrath.", *GroupPrefix = "group_b_";

// The sign goes behind the package prefix, if there is one: "gems" becomes "group_b_gems".
// WithoutGroup undoes this.
String KeldrathPurchaser::ForGroupB(const String& productId) {
    return Format("{}{}{}", productId.Contains(PackagePrefix) ? PackagePrefix : "", GroupPrefix,
                  productId.Replace(PackagePrefix, ""));
}

String KeldrathPurchaser::WithoutGroup(const String& productId) { return productId.Replace(GroupPrefix, ""); }

String KeldrathPurchaser::OfOwnGroup(const String& productId) const {
    return _abTesting->IsInExperimentGroup() ? ForGroupB(productId) : productId;
}

String KeldrathPurchaser::GetPriceString(const String& productId, Decimal multiplier) const {
    String mapped = OfOwnGroup(productId);
    Log::Info("The price of {} is that of {}", productId, mapped);
    return Purchaser::GetPriceString(mapped, multiplier);
}

void KeldrathPurchaser::AddPurchasedItemById(const String& skuId, const Product& product) {
    String cleared = WithoutGroup(skuId);
    // Returning here leaves the count as it was, which ProcessPurchase takes for a refusal, so the
    // store keeps the purchase open.
    auto item = _defs->PremiumShopItemDefs.Find([&](const auto& row) { return row->SkuId == cleared; });
    // Its claim would fail and end the game, at every start anew. It waits for tables that know it.
    if (!item) return Log::Error("Can't find item with SKU: {}", cleared);
    int32_t before = PurchasesCount();
    Purchaser::AddPurchasedItemById(cleared, product);
    if (PurchasesCount() == before) return; // refused: it comes again, and counts then
    GameStatistics::OnValidatedInAppPurchase(skuId, item->TabId, product->Price.ToString(), product->Currency,
                                             product->TransactionId, product->Receipt);
    GameStatistics::OnInAppPurchase(skuId, item->TabId);
}

} // namespace Keldrath
