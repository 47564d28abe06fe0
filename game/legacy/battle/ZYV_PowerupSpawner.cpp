/*
 * Registers the component; the instance created last is the one kept.
 */
#include "game/legacy/battle/ZYV_PowerupSpawner.h"

COMPONENT(ZYV_PowerupSpawner)
