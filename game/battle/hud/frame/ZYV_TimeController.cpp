/*
 * Registers the timer on top of SecondsTimer, with its label colour as a field.
 */
#include "game/battle/hud/frame/ZYV_TimeController.h"

COMPONENT(ZYV_TimeController, BASE(SecondsTimer), FIELD(TimerLabelColor))
