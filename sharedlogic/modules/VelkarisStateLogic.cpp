/*
 * Registers the module and binds SetState as its one command.
 */
#include "sharedlogic/modules/VelkarisStateLogic.h"

#include "sharedlogic/engine/ModuleType.h"

MODULE(VelkarisStateLogic)
BIND_COMMAND(VelkarisStateLogic, SetState)
