/*
 * Registers the component, whose two materials go by separate field names.
 */
#include "game/scenery/look/MaterialOffsetContainer.h"

COMPONENT(MaterialOffsetContainer, FIELD(LeftMat, "leftMat"), FIELD(RightMat, "rightMat"))
