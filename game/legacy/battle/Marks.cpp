/*
 * Registers both marks so that levels and templates can name them.
 */
#include "game/legacy/battle/Marks.h"

COMPONENT(TargetibleObject)
COMPONENT(UIAdditionalSystem)
