// Remembers on this device which purchases were claimed while the store still holds them open. The game may end after
// a claim was saved and before the store has heard of it; the store then brings the purchase again.
//
// An entry holds the player's count of purchases before the claim, and is written first. So the claim has lasted
// exactly when the count is higher now.
#pragma once

#include "base/String.h"

namespace ClaimLedger {

bool WasGranted(const String& transactionId, int32_t purchasesCount);
void BeforeClaim(const String& transactionId, int32_t purchasesCount);
void Forget(const String& transactionId); // the store has closed it
void ForgetAll();                         // the player's state is an older one now

} // namespace ClaimLedger
