/*
 * Holds the COMPONENT entry alone; the work is done by `OnDestroyed` in the header.
 */
#include "game/core/DisposableHandler.h"

COMPONENT(DisposableHandler)
