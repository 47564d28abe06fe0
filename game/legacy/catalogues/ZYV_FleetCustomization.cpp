/*
 * Finds colours and emblems by name, each in its own list, with one helper that handles a miss for
 * both.
 */
#include "game/legacy/catalogues/ZYV_FleetCustomization.h"

// Where several entries share a name, the first one is returned. The result can be none, so
// callers must test it before use.
template <class Item> static Ref<Item> FindFleetItem(const List<Ref<Item>>& items, const String& id) {
    Ref<Item> item = FindNamedEntry(items, id);
    if (!item) Log::Error("Can load and found texture!: {}", id);
    return item;
}

Ref<FleetCustomizationFleetColor> ZYV_FleetCustomization::GetFleetCustomizeFleetColor(const String& id) const {
    return FindFleetItem(FleetCustomizeColorList, id);
}

Ref<FleetCustomizationFleetEmblem> ZYV_FleetCustomization::GetFleetCustomizeEmblem(const String& id) const {
    return FindFleetItem(FleetCustomizeEmblemList, id);
}

// The three types below name this one as their base and list just the field that they add.
DATA(FleetCustomizationItem, FIELD(Name), FIELD(Desc), FIELD(Price))
DATA(FleetCustomizationFleetColor, BASE(FleetCustomizationItem), FIELD(FleetColor))
DATA(FleetCustomizationFleetEmblem, BASE(FleetCustomizationItem), FIELD(Texture))
DATA(FleetCustomizationScheme, BASE(FleetCustomizationItem), FIELD(Texture))
COMPONENT(ZYV_FleetCustomization, FIELD(FleetCustomizeColorList), FIELD(FleetCustomizeEmblemList))
