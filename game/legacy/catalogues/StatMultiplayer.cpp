/*
 * Reads the item's StatMultiply figure, falling back to 1, which leaves a product unchanged.
 */
#include "game/legacy/catalogues/StatMultiplayer.h"

COMPONENT(EquippableInventoryItem, FIELD(Stats))
COMPONENT(StatMultiplayer)

float StatMultiplayer::GetStatMultiplyFactor() const {
    Ref<EquippableInventoryItem> item = Find<EquippableInventoryItem>();
    return item ? item->Stats.GetOr("StatMultiply", 1) : 1;
}
