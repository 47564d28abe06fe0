/*
 * Binds the six renderers to the names under which a template sets them, and adds no behaviour.
 */
#include "game/battle/vessels/BoatCustomizationBattleCtx.h"

COMPONENT(BoatCustomizationBattleCtx, FIELD(BoatLOD0, "boatLOD0"), FIELD(BoatLOD1, "boatLOD1"),
          FIELD(BoatLOD1_1, "boatLOD1_1"), FIELD(CustomizationLOD0, "customizationLOD0"),
          FIELD(CustomizationLOD1, "customizationLOD1"), FIELD(CustomizationLOD1_1, "customizationLOD1_1"))
