// Makes vessels from the ids of their rows. The hangar hands boats back that it no longer shows, and gets them again
// when it needs one of that kind.
#pragma once

#include "game/battle/vessels/ShipBase.h"

class PseudoDefinitions;

// Which template belongs to an id. It is read when first needed.
class ZYV_ShipReference : public Referable {
public:
    String Name = ""; // the id
    int32_t ShipSquadSize = 1;
    float BuildTime = 1;

    Ref<ShipBase> ShipRef(); // none for an empty name; throws when there is no such template

private:
    Ref<ShipBase> _shipRef;
};

class ZYV_ShipConstructor : public engine::Behaviour {
public:
    static inline Ref<ZYV_ShipConstructor> Instance; // the one made last

    String OverrideShipName = ""; // when set, every boat is this one
    List<Ref<ZYV_ShipReference>> ShipReferences;

    Ref<ZYV_ShipReference> GetShipReference(const String& names) const; // or none, with a log line
    Ref<ZYV_ShipReference> GetShipReferenceByGameObject(const Ref<engine::Object>& ship) const; // by its template

    // A vessel of that id; in the hangar one from the cache, if there is any. An unknown id gives a boat
    // with the look of the first reference.
    Ref<engine::Object> GetShipInstance(const String& shipName);
    Ref<ShipBase> GetCachedShipInstance(const String& shipName); // the same from the cache in any scene
    void CacheShipInstance(const Ref<ShipBase>& ship);           // switches it off and keeps it

protected:
    void OnCreated() override { Instance = this; }

private:
    Ref<engine::Object> TakeCached(const String& shipName);
    Ref<engine::Object> Build(const String& shipName) const;

    std::unordered_map<String, std::vector<Ref<engine::Object>>> _cache;
};
