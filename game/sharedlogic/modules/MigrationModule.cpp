/*
 * Runs the catch-up steps of the login command one after another, each in the module that owns the
 * state: quests, slots, tutorials, unlocks, then energy and game mode events. No result is checked
 * between them. The quests are visited twice, at the start and again behind the unlock steps.
 */
#include "game/sharedlogic/modules/MigrationModule.h"

#include "game/sharedlogic/engine/ModuleType.h"
#include "game/sharedlogic/modules/EnergyModule.h"
#include "game/sharedlogic/modules/GameModeEventModule.h"
#include "game/sharedlogic/modules/LockerModule.h"
#include "game/sharedlogic/modules/PlayerIdentity.h"
#include "game/sharedlogic/modules/PlayerTitlesModule.h"
#include "game/sharedlogic/modules/RuzivevedoModule.h"
#include "game/sharedlogic/modules/SubmarineQuests.h"
#include "game/sharedlogic/modules/TutorialModule.h"

MODULE(MigrationModule)
BIND_COMMAND(MigrationModule, OnUserLogin)

void MigrationModule::OnUserLogin() {
    _submarineQuests->IncrementQuestsIfMissing();
    _ruzivevedoModule->GiveSlotsIfMissing();
    _tutorialModule->CompleteTutorialsMigration();
    _playerIdentity->SyncAvatarsUnlocks();
    _playerTitlesModule->SyncTitlesUnlocks();
    _lockerModule->SyncUnlockedLockers();
    _submarineQuests->SyncMissingQuests();
    _energyModule->UpdateEnergyState();
    _gameModeEventModule->UpdateState();
}
