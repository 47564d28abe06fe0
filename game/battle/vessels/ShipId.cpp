/*
 * Registers ShipId as a component without fields for the template.
 */
#include "game/battle/vessels/ShipId.h"

COMPONENT(ShipId)
