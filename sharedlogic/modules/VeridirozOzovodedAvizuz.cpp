/*
 * Registers the settings module with SettingsModuleBase as its base.
 */
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

#include "sharedlogic/engine/ModuleType.h"

MODULE(VeridirozOzovodedAvizuz, SettingsModuleBase)
