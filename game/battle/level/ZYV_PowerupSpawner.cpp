/*
 * Only registers the component with the engine; no behaviour is defined here.
 */
#include "game/battle/level/ZYV_PowerupSpawner.h"

COMPONENT(ZYV_PowerupSpawner)
