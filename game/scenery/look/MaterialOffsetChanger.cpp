/*
 * Registers the component, with its material and speed as fields.
 */
#include "game/scenery/look/MaterialOffsetChanger.h"

COMPONENT(MaterialOffsetChanger, FIELD(_material), FIELD(_speed))
