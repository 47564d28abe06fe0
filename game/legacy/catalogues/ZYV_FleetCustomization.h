// The colours and emblems that a fleet of the earlier game could buy.
#pragma once

#include "engine/render/Texture.h"
#include "game/legacy/catalogues/Catalogue.h"

struct FleetCustomizationItem {
    String Name = "", Desc = "";
    int Price = 0;
};
struct FleetCustomizationFleetColor : FleetCustomizationItem {
    Colour FleetColor;
};
struct FleetCustomizationFleetEmblem : FleetCustomizationItem {
    Ref<engine::Texture> Texture;
};
struct FleetCustomizationScheme : FleetCustomizationItem {
    Ref<engine::Texture> Texture;
};

class ZYV_FleetCustomization : public SingleCatalogue<ZYV_FleetCustomization> {
public:
    List<Ref<FleetCustomizationFleetColor>> FleetCustomizeColorList;
    List<Ref<FleetCustomizationFleetEmblem>> FleetCustomizeEmblemList;

    // None, with an error in the log, for an unknown name.
    Ref<FleetCustomizationFleetColor> GetFleetCustomizeFleetColor(const String& id) const;
    Ref<FleetCustomizationFleetEmblem> GetFleetCustomizeEmblem(const String& id) const;
};
