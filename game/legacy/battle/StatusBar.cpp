/*
 * Registers the component and its root object for templates.
 */
#include "game/legacy/battle/StatusBar.h"

COMPONENT(StatusBar, FIELD(Root, "root"))
