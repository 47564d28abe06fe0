/*
 * Registers VelkarisStateLogic as a module and binds its SetState command.
 */
#include "game/sharedlogic/modules/VelkarisStateLogic.h"

#include "game/sharedlogic/engine/ModuleType.h"

MODULE(VelkarisStateLogic)
BIND_COMMAND(VelkarisStateLogic, SetState)
