/*
 * Turns a ship id into a boat: the id picks a reference, the reference loads its template through
 * the definition tables, and Build copies that template. Boats handed back wait, switched off, in
 * a cache under their ShipID, and TakeCached gives them out again before a new one is built. Since
 * Build stamps the requested id on the copy, a boat returns to the same cache list even when its
 * look came from an override or the fallback.
 */
#include "game/battle/vessels/ZYV_ShipConstructor.h"

#include "engine/templates/Templates.h"
#include "game/core/Utilities.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

DATA(ZYV_ShipReference, FIELD(Name, "name"), FIELD(ShipSquadSize, "shipSquadSize"), FIELD(BuildTime, "buildTime"))
COMPONENT(ZYV_ShipConstructor, FIELD(OverrideShipName, "overrideShipName"), FIELD(ShipReferences, "shipReferences"))

Ref<ShipBase> ZYV_ShipReference::ShipRef() {
    if (Name.IsNullOrEmpty()) return nullptr;
    // Only success is remembered; after a failure the next call goes through all the steps again.
    if (_shipRef) return _shipRef;
    auto fail = [this](const char* reason) {
        return NullError(fmt::format("cant load ship with name: {} - error: {}", Name, reason));
    };
    Service<PseudoDefinitions> tables;
    Ref<ShipDef> row = tables ? tables->GetShipDef(Name) : nullptr;
    if (!row) throw fail("no ship definition");
    String path = "Ships/" + row->Prefab;
    // The second folder is taken without a check: if it has no such template either, Load finds
    // none and the error below is thrown.
    if (!engine::Templates::Exists(path)) path = "Vodurivoro/" + row->Prefab;
    Ref<engine::Object> stored = engine::Templates::Load(path);
    if (!stored) throw fail("no template");
    _shipRef = stored->Find<ShipBase>();
    if (!_shipRef) throw fail("no ShipBase on its template");
    return _shipRef;
}

Ref<ZYV_ShipReference> ZYV_ShipConstructor::GetShipReference(const String& names) const {
    // With an override set, the requested id plays no part in the choice of template.
    const String& name = OverrideShipName.IsNullOrEmpty() ? names : OverrideShipName;
    for (const Ref<ZYV_ShipReference>& reference : ShipReferences)
        if (reference->Name == name) return reference;
    Log::Error("Cant find ship in References: {}", name);
    return nullptr;
}

Ref<ZYV_ShipReference> ZYV_ShipConstructor::GetShipReferenceByGameObject(const Ref<engine::Object>& ship) const {
    // Compares with the stored templates themselves, so a copy made by Build doesn't match. Each
    // reference passed on the way is loaded, and one that fails to load throws from here.
    for (const Ref<ZYV_ShipReference>& reference : ShipReferences)
        if (Ref<ShipBase> stored = reference->ShipRef(); stored && Ref<engine::Object>(&stored->Owner()) == ship)
            return reference;
    Log::Error("Cant find ship in References: {}", ship ? ship->Name() : String("none"));
    return nullptr;
}

Ref<engine::Object> ZYV_ShipConstructor::GetShipInstance(const String& shipName) {
    if (Utilities::IsMainMenu)
        if (Ref<engine::Object> cached = TakeCached(shipName)) return cached;
    return Build(shipName);
}

Ref<ShipBase> ZYV_ShipConstructor::GetCachedShipInstance(const String& shipName) {
    Ref<engine::Object> boat = TakeCached(shipName);
    if (!boat) boat = Build(shipName);
    return boat ? boat->Find<ShipBase>() : nullptr;
}

void ZYV_ShipConstructor::CacheShipInstance(const Ref<ShipBase>& ship) {
    // Each boat may be handed in only once until it is taken out again, as duplicates aren't
    // looked for.
    _cache[ship->ShipID].emplace_back(&ship->Owner());
    ship->Owner().SetActive(false);
}

Ref<engine::Object> ZYV_ShipConstructor::TakeCached(const String& shipName) {
    auto found = _cache.find(shipName);
    if (found == _cache.end()) return nullptr;
    std::vector<Ref<engine::Object>>& boats = found->second;
    std::erase_if(boats, [](const Ref<engine::Object>& boat) { return !boat; }); // a scene may have taken some along
    if (boats.empty()) return nullptr;
    Ref<engine::Object> boat = boats.front();
    // It leaves the list before it is switched on, so nobody can be given the same boat twice.
    boats.erase(boats.begin());
    boat->SetActive(true);
    return boat;
}

// A boat that this version doesn't know looks like the first one. The id is on the boat before its first callback,
// since its paint depends on it.
Ref<engine::Object> ZYV_ShipConstructor::Build(const String& shipName) const {
    Ref<ZYV_ShipReference> reference = GetShipReference(shipName);
    // The failed search has already been logged. A first reference with an empty name still leads
    // to no boat.
    if (!reference && ShipReferences.Count() > 0) reference = ShipReferences[0];
    Ref<ShipBase> stored = reference ? reference->ShipRef() : nullptr;
    if (!stored) return nullptr;
    auto name = [&](engine::Object& boat) { boat.Find<ShipBase>()->ShipID = shipName; };
    return stored->Owner().Copy({.before = name});
}
