/*
 * Copies an entry member by member, so the clone has its own Items list but shares the objects in
 * it.
 */
#include "game/legacy/premium/PremiumShopItem.h"

DATA(PremiumShopItem, FIELD(Name), FIELD(RewardCategory), FIELD(RewardType), FIELD(RewardPrice), FIELD(CurrencyName),
     FIELD(Items), FIELD(Count), FIELD(Discount), FIELD(Featured), FIELD(DebugRealPrice))

Ref<PremiumShopItem> PremiumShopItem::Clone() const {
    Ref<PremiumShopItem> clone = New<PremiumShopItem>(*this);
    clone->DebugRealPrice = 0;
    return clone;
}
