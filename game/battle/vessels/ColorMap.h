// What paints, decals and boats look like, by their ids: the files assets/config/ColorMap.xml and DecalMap.xml.
#pragma once

#include "base/Map.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/templates/Assets.h"

class ColorMap : public Referable {
public:
    Map<String, Ref<engine::Texture>> ColorsMap;         // by paint; its keys are also all paints that screens list
    Map<String, Ref<engine::Material>> BoatMaterialsMap; // of the hull, by boat
    Map<String, Ref<engine::Sprite>> ColorIconMap;       // by paint
    Map<String, Colour> SolidColorMap;                   // tints of the icons of plain colours
    Ref<engine::Texture> DefaultCamoTexture;             // without paint
    Ref<engine::Sprite> DefaultCrossSprite;              // of the entry that takes the paint off

    static Ref<ColorMap> Get() { return engine::Assets::Data<ColorMap>("ColorMap"); }
};

class DecalMap : public Referable {
public:
    Map<String, Ref<engine::Texture>> DecalsMap;        // by decal
    Map<String, Ref<engine::Sprite>> DecalIconMap;      // the same; a decal without one is not listed
    Map<String, Ref<engine::Material>> BoatMaterialMap; // of the layer with the decal, by boat

    static Ref<DecalMap> Get() { return engine::Assets::Data<DecalMap>("DecalMap"); }
};
