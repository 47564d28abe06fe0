// Owns the login command, which brings a stored profile up to date with the present tables: new quests, slots, avatars,
// titles, lockers, energy, events. Keeps nothing.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/ProfileRecords.h"

class BasesModule;
class EnergyModule;
class GameModeEventModule;
class LockerModule;
class PlayerIdentity;
class PlayerTitlesModule;
class RuzivevedoModule;
class SubmarineQuests;
class TutorialModule;

class MigrationModule : public SharedLogicModule<EmptyState> {
public:
    void OnUserLogin();

private:
    Service<SubmarineQuests> _submarineQuests;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<TutorialModule> _tutorialModule;
    Service<PlayerIdentity> _playerIdentity;
    Service<PlayerTitlesModule> _playerTitlesModule;
    Service<LockerModule> _lockerModule;
    Service<EnergyModule> _energyModule;
    Service<GameModeEventModule> _gameModeEventModule;
    Service<BasesModule> _basesModule;
};
