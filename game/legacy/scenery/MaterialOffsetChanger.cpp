/*
 * Exposes the material and the step; the remembered offset is no field.
 */
#include "game/legacy/scenery/MaterialOffsetChanger.h"

COMPONENT(MaterialOffsetChanger, FIELD(_material), FIELD(_speed))
