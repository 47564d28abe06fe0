// The races of the earlier game, each with the names of its ships.
#pragma once

#include "game/legacy/catalogues/Catalogue.h"

class ZYV_ShipReference;

class Race {
public:
    String Name = "";
    std::vector<String>& GetShipList() { return _shipList; }

private:
    std::vector<String> _shipList;
};

class ZYV_Races : public LatestCatalogue<ZYV_Races> {
public:
    Ref<Race> GetRace(const String& name) const { return FindNamedEntry(_racesList, name); }
    List<Ref<ZYV_ShipReference>> GetShipListAfferByRace(const Ref<Race>& race) const; // unknown ships are left out

private:
    List<Ref<Race>> _racesList;
};
