// Reads the receipts that stores hand out: JSON whose members hold further JSON as text. Receipts are secrets, so
// nothing here logs one.
#pragma once

#include "sharedlogic/layouts/EnginePurchaseReceipts.h"

namespace TavrinLib::PremiumShop {

struct EngineIAPReceipt {
    String Store = "", TransactionID = "", Payload = "";
    static EngineIAPReceipt From(const String& receipt); // empty members where it has none
};

String GetDeveloperPayload(const String& receipt); // empty for stores that send none
bool checkIfProductIsAvailableForSubscriptionManager(const String& receipt);

} // namespace TavrinLib::PremiumShop
