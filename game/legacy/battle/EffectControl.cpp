/*
 * Registers the two flags so that templates can set them.
 */
#include "game/legacy/battle/EffectControl.h"

COMPONENT(EffectControl, FIELD(shake), FIELD(shakeBig))
