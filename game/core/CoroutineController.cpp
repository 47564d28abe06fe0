/*
 * Holds the COMPONENT entry alone; the class takes all its behaviour from `Behaviour`.
 */
#include "game/core/CoroutineController.h"

COMPONENT(CoroutineController)
