#include "game/ui/hangar/stage/CustomizationBattleSceneCtx.h"

COMPONENT(CustomizationBattleSceneCtx)
