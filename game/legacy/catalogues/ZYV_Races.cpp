/*
 * Turns a race's ship names into ship references, in the order of its list. The ship constructor
 * must have its instance by then.
 */
#include "game/legacy/catalogues/ZYV_Races.h"

#include "game/battle/vessels/ZYV_ShipConstructor.h"

List<Ref<ZYV_ShipReference>> ZYV_Races::GetShipListAfferByRace(const Ref<Race>& race) const {
    if (!race) throw Error("No race!");
    List<Ref<ZYV_ShipReference>> ships;
    // A name listed twice gives its ship twice.
    for (const String& name : race->GetShipList())
        if (auto ship = FindNamedEntry(ZYV_ShipConstructor::Instance->ShipReferences, name)) ships.Add(ship);
    return ships;
}

DATA(Race, FIELD(Name), FIELD(_shipList))
COMPONENT(ZYV_Races, FIELD(_racesList))
