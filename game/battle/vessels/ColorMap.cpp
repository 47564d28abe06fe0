/*
 * Ties the fields of the paint map and of the decal map to the names under which their data files
 * give them.
 */
#include "game/battle/vessels/ColorMap.h"

#include "engine/core/Component.h"

DATA(ColorMap, FIELD(ColorsMap, "colorsMap"), FIELD(BoatMaterialsMap, "boatMaterialsMap"),
     FIELD(ColorIconMap, "colorIconMap"), FIELD(SolidColorMap, "solidColorMap"),
     FIELD(DefaultCamoTexture, "defaultCamoTexture"), FIELD(DefaultCrossSprite, "defaultCrossSprite"))
DATA(DecalMap, FIELD(DecalsMap, "decalsMap"), FIELD(DecalIconMap, "decalIconMap"),
     FIELD(BoatMaterialMap, "boatMaterialMap"))
