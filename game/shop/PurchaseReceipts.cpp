/*
 * Unpacks store receipts layer by layer, each member's text being parsed as the next document.
 * Nothing here throws on a malformed receipt: text that can't be parsed acts as a document without
 * members, so the public functions end in empty text or false.
 */
#include "game/shop/PurchaseReceipts.h"

#include "base/Base64.h"
#include "base/Log.h"

#include <nlohmann/json.hpp>

namespace TavrinLib::PremiumShop {

namespace {

using nlohmann::json;

constexpr const char* TooLittle = "The product receipt does not contain enough information";

// The last argument turns exceptions off. Broken or empty text gives a discarded value, on which
// find and contains find nothing.
json Document(const String& text) { return json::parse(text.View(), nullptr, false); }

// Null when there is no such text.
String TextIn(const json& document, const char* member) {
    auto found = document.find(member);
    return found != document.end() && found->is_string() ? String(found->get<std::string>()) : String();
}

// The store's name, or null when the receipt is incomplete.
String StoreOf(const json& receipt) {
    if (receipt.contains("Store") && receipt.contains("Payload")) return TextIn(receipt, "Store");
    Log::Info(TooLittle);
    return nullptr;
}

// What the game sent along with a purchase of the Android store: three documents deep. Null when it is missing.
json DeveloperDataIn(const json& receipt) {
    // The path is Payload, then "json", then "developerPayload", and each step parses text that
    // was held in the one before.
    json document = Document(TextIn(receipt, "Payload"));
    for (const char* member : {"json", "developerPayload"}) {
        if (!document.contains(member)) {
            Log::Info("{}, the '{}' field is missing", TooLittle, member);
            return nullptr;
        }
        document = Document(TextIn(document, member));
    }
    return document;
}

} // namespace

EngineIAPReceipt EngineIAPReceipt::From(const String& receipt) {
    json document = Document(receipt);
    // Going through View makes a missing member an empty text instead of a null one.
    auto text = [&](const char* member) { return String(TextIn(document, member).View()); };
    return {.Store = text("Store"), .TransactionID = text("TransactionID"), .Payload = text("Payload")};
}

String GetDeveloperPayload(const String& receipt) {
    json document = Document(receipt);
    if (StoreOf(document) != EnginePurchaseReceipts::ANDROID) return "";
    json data = DeveloperDataIn(document);
    if (data.is_null()) return "";
    // This member has the same name as the one that DeveloperDataIn opened, but lies inside it and
    // holds Base64.
    if (!data.contains("developerPayload")) {
        Log::Info("The product 'developerPayload' doesn't contain 'developerPayload'");
        return "";
    }
    // Text that is not valid Base64 counts as no payload.
    std::optional<Bytes> payload = Base64::Decode(TextIn(data, "developerPayload").View());
    return payload ? String(payload->Text()) : String("");
}

bool checkIfProductIsAvailableForSubscriptionManager(const String& receipt) {
    json document = Document(receipt);
    String store = StoreOf(document);
    // For Apple's stores the name alone decides. Any other store, or an incomplete receipt, gives
    // false.
    if (store != EnginePurchaseReceipts::ANDROID) return store == EnginePurchaseReceipts::IOS || store == "MacAppStore";
    json data = DeveloperDataIn(document);
    // Only the presence of both members counts, not their values. A null document contains
    // neither.
    if (data.contains("is_free_trial") && data.contains("has_introductory_price_trial")) return true;
    if (!data.is_null()) Log::Info("{}, the product is not purchased with subscription details", TooLittle);
    return false;
}

} // namespace TavrinLib::PremiumShop
