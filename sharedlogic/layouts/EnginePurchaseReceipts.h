// What belongs to the record EnginePurchaseReceipt: the names of the stores, and reading it from a store's receipt.
#pragma once

#include "sharedlogic/layouts/EconomyRecords.h"

namespace EnginePurchaseReceipts {

inline constexpr const char *ANDROID = "GooglePlay", *IOS = "AppleAppStore", *FAKE = "fake";

Ref<S::EnginePurchaseReceipt> FromString(const String& text); // throws for what is no JSON object

} // namespace EnginePurchaseReceipts
