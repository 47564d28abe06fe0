/*
 * Declares the panel as a component without fields or behaviour.
 */
#include "game/battle/hud/modes/UIStealthGameModePanel.h"

COMPONENT(UIStealthGameModePanel)
