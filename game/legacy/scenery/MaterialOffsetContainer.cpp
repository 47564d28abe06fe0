/*
 * Exposes the two materials under the names "leftMat" and "rightMat".
 */
#include "game/legacy/scenery/MaterialOffsetContainer.h"

COMPONENT(MaterialOffsetContainer, FIELD(LeftMat, "leftMat"), FIELD(RightMat, "rightMat"))
