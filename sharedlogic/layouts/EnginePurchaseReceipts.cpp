/*
 * Parses a store receipt's JSON text into a newly allocated receipt record.
 */
#include "sharedlogic/layouts/EnginePurchaseReceipts.h"

#include "base/Json.h"

Ref<S::EnginePurchaseReceipt> EnginePurchaseReceipts::FromString(const String& text) {
    return New<S::EnginePurchaseReceipt>(Json::Read<S::EnginePurchaseReceipt>(text.View()));
}
