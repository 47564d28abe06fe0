/*
 * Only registers the component and its two fields; it adds no behaviour.
 */
#include "game/battle/effects/EffectControl.h"

COMPONENT(EffectControl, FIELD(shake), FIELD(shakeBig))
