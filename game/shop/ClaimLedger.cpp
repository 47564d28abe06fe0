/*
 * Keeps a map from transaction to purchase count as JSON in the preferences, beside the id of the
 * player it belongs to. Nothing is cached: each call reads the whole map, and a change writes it
 * back whole and saves at once.
 */
#include "game/shop/ClaimLedger.h"

#include "engine/platform/Preferences.h"
#include "game/services/gameserver/RequestQueue.h"

#include <nlohmann/json.hpp>

namespace ClaimLedger {

using Entries = std::map<std::string, int32_t>;
static constexpr const char *Key = "OpenPurchases", *PlayerKey = "OpenPurchasesOf";

static String Player() {
    auto queue = ContainerHolder::Get().Resolve<RequestQueue>(); // none in the shop's example
    return queue ? queue->PlayerId().ToString() : String("");
}

static Entries Read() {
    Entries entries;
    String owner = engine::Preferences::Text(PlayerKey);
    // Counts of two players can't be compared, so another player's entries read as none, and the
    // next Write replaces them.
    if (!owner.IsNullOrEmpty() && owner != Player()) return entries; // after a sign-in to another one
    // Text that does not parse gives no object and no exception, and so an empty map.
    auto stored = nlohmann::json::parse(engine::Preferences::Text(Key).View(), nullptr, false);
    if (stored.is_object())
        for (auto& [transaction, count] : stored.items())
            if (count.is_number_integer()) entries[transaction] = count;
    return entries;
}

static void Write(const Entries& entries) {
    engine::Preferences::SetText(Key, nlohmann::json(entries).dump());
    engine::Preferences::SetText(PlayerKey, Player());
    engine::Preferences::Save();
}

bool WasGranted(const String& transactionId, int32_t purchasesCount) {
    Entries entries = Read();
    auto entry = entries.find(transactionId.Std());
    return entry != entries.end() && purchasesCount > entry->second;
}

void BeforeClaim(const String& transactionId, int32_t purchasesCount) {
    // If A is left at 7 by a lost claim and B is now claimed at 7 too, the count rises to 8, and 8
    // > 7 would pass A off as granted.
    Entries entries = Read();
    // Claims that did not last must not look granted once this one has raised the count.
    std::erase_if(entries, [&](const auto& entry) { return entry.second >= purchasesCount; });
    entries[transactionId.Std()] = purchasesCount;
    Write(entries);
}

void Forget(const String& transactionId) {
    if (Entries entries = Read(); entries.erase(transactionId.Std())) Write(entries);
}

void ForgetAll() { Write({}); }

} // namespace ClaimLedger
