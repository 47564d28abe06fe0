// Claims what was bought in the store and counts purchases. SubmarinePremiumShopModule grants the goods and answers for
// this class too.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/layouts/RewardRecords.h"

class PremiumShopModule : public SharedLogicModule<PremiumShopModuleState> {
public:
    int32_t PurchasesCount() const { return State->PurchasesCount; }

    void SetDeveloperPayload(String developerPayload) { State->DeveloperPayload = developerPayload; }
    void ClaimItem(String skuId, Ref<EnginePurchaseReceipt> receipt);

protected:
    virtual void ClaimItemReward(const String&, const String&) {} // a purchase that carries a payload
    virtual void ClaimItemReward(const String&) {}
};
