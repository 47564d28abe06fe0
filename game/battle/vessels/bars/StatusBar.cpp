/*
 * Registers StatusBar and exposes its Root field as "root".
 */
#include "game/battle/vessels/bars/StatusBar.h"

COMPONENT(StatusBar, FIELD(Root, "root"))
