/*
 * Runs the catch-up steps of other modules in a fixed order at login; it keeps no record of
 * earlier runs, so each step has to bear being repeated.
 */
#include "sharedlogic/modules/MigrationModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/EnergyModule.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PlayerTitlesModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineQuests.h"
#include "sharedlogic/modules/TutorialModule.h"

MODULE(MigrationModule)
BIND_COMMAND(MigrationModule, OnUserLogin)

void MigrationModule::OnUserLogin() {
    _submarineQuests->AdoptFromBefore();
    _submarineQuests->IncrementQuestsIfMissing();
    _ruzivevedoModule->GiveSlotsIfMissing();
    _ruzivevedoModule->LeaveUnknownBoat();
    _tutorialModule->CompleteTutorialsMigration();
    _playerIdentity->SyncAvatarsUnlocks();
    _playerTitlesModule->SyncTitlesUnlocks();
    // Unlocks recorded groups that still have rows once more, so their internal event is raised at
    // each login, then opens what level and boats allow by now.
    _lockerModule->SyncUnlockedLockers();
    _submarineQuests->SyncMissingQuests();
    _energyModule->UpdateEnergyState();
    _gameModeEventModule->UpdateState();
    _basesModule->SettleTimes();
}
