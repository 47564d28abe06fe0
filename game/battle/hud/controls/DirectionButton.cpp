/*
 * Registers the component; its behaviour is all in the header.
 */
#include "game/battle/hud/controls/DirectionButton.h"

COMPONENT(DirectionButton)
