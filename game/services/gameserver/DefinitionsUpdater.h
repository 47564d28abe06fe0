// Keeps the newest design tables that the game server sent, and puts them in place of the shipped ones at the next
// start, or at once when they come with the first answer.
#pragma once

#include "base/Container.h"
#include "game/services/Config.h"
#include "sharedlogic/engine/IGameDefinitions.h"
#include "sharedlogic/layouts/ServerRecords.h"

class DefinitionsUpdater : public Referable {
public:
    static constexpr const char* DefinitionsPath = "definitions_mp.bin";

    DefinitionsUpdater();

    int32_t DefinitionsVersion = 0; // of the tables in memory

    static Ref<DefsData> ReadDefsData(); // none without a readable file; a damaged one is kept aside
    bool IsDefsNewer(const Ref<DefsData>& defs) const { return defs && defs->Version > DefinitionsVersion; }
    void SaveDefinitions(const DefsData& defs);
    void TryUpdateDefinitions();
    bool ForgetSaved(); // whether the next start will have other tables for it

private:
    Service<Config> _config;
    Service<IGameDefinitions> _gameDefinitions;
};
