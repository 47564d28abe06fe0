/*
 * Registers the foam pass as a component; the drawing itself is inherited.
 */
#include "game/scenery/water/FoamBufferGenerator.h"

COMPONENT(FoamBufferGenerator)
