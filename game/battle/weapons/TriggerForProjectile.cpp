/*
 * Registers the component with the engine, along with its argument-less event.
 */
#include "game/battle/weapons/TriggerForProjectile.h"

COMPONENT(TriggerForProjectile, EVENT(ExternalCollision))
