/*
 * Registers VeridirozOzovodedAvizuz as a module on top of SettingsModuleBase.
 */
#include "game/sharedlogic/modules/VeridirozOzovodedAvizuz.h"

#include "game/sharedlogic/engine/ModuleType.h"

MODULE(VeridirozOzovodedAvizuz, SettingsModuleBase)
