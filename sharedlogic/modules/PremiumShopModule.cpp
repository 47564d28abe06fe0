/*
 * Picks the payload for a claimed purchase, the receipt's before the stored one, and chooses the
 * matching ClaimItemReward overload. A claim with a payload also clears the stored one, so that a
 * later purchase does not reuse it.
 */
#include "sharedlogic/modules/PremiumShopModule.h"

#include "sharedlogic/engine/ModuleType.h"

BIND_COMMAND(PremiumShopModule, SetDeveloperPayload)
BIND_COMMAND(PremiumShopModule, ClaimItem)

void PremiumShopModule::ClaimItem(String skuId, Ref<EnginePurchaseReceipt> receipt) {
    String payload = receipt ? receipt->DeveloperPayload : String();
    if (payload.IsNullOrEmpty()) payload = State->DeveloperPayload;
    if (payload.IsNullOrEmpty()) {
        ClaimItemReward(skuId);
    } else {
        ClaimItemReward(skuId, payload);
        State->DeveloperPayload = "";
    }
    ++State->PurchasesCount;
}
