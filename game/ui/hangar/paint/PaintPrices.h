// What painting a boat and giving it a decal cost. The prices travel with the commands, so the order of the products
// and the rounding towards zero are part of the rules.
#pragma once

#include "sharedlogic/tables/FleetDefs.h"

class SettingsModuleBase;

namespace Keldrath {

class PaintPrices {
public:
    PaintPrices(const SettingsModuleBase& settings, const SubmarineDef& boat, ConsumableModuleRarity paintRarity);

    int Units() const;                 // of paint, for the whole hull
    int Silver() const;                // for the work
    int GoldForUnits(int units) const; // that are missing
    int GoldForDecal() const;

private:
    int _baseAmount, _baseCost;
    float _tier, _size, _rarity, _decal;
};

} // namespace Keldrath
