/*
 * Registers without fields, as both maps come from their own `Get`.
 */
#include "game/battle/vessels/CustomizationBattleSceneCtx.h"

COMPONENT(CustomizationBattleSceneCtx)
