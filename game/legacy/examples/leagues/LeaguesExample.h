// The plain league screen without the game: `keldrath --dev --scene LeaguesExample`. Rankings need the game server, so
// this example asks it for a new player. The server repeats every command: the example's tables must be the game's.
#pragma once

#include "game/legacy/examples/TestDefinitions.h"
#include "game/services/Config.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/BattleDefs.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

class LeaguesModuleTestDefinitions : public TestDefinitions {
public:
    LeaguesModuleTestDefinitions();

    List<Ref<LeagueDef>> LeagueDefs;
    List<Ref<LeagueRewardDef>> LeagueRewardDefs;
    List<Ref<ChestsRewardDef>> RewardDefs;
    List<Ref<ChestsRewardPoolDef>> RewardPoolDefs;
    List<Ref<ChestDef>> ChestDefs;
    List<Ref<ChestsRewardPoolListDef>> RewardPoolListDefs;
    List<Ref<SettingDef>> SettingDefs;
    Map<String, Ref<SettingDef>> SettingDefDict;
};

class LeaguesModuleDefinitionsContainer : public engine::Behaviour {
public:
    const Ref<LeaguesModuleTestDefinitions> SharedLogicDefs = New<LeaguesModuleTestDefinitions>();

protected:
    void OnCreated() override { SharedLogicDefs->ReadPages({}); }
};

// The example's settings, assets/config/LeaguesExampleConfig.xml.
class LeaguesExampleConfig : public Config {};

namespace TavrinLib::Leagues {

class Initializer {
public:
    static void Init(const String& scene); // hears of every launch's first scene, and acts in its own

    static inline bool InitCompleted = false;
    static inline std::function<void(Config&)> StartServers; // set by the launch; writes their address
};

// Switches the example's screens on once there is a player.
class ExampleStage : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Ref<engine::Object> _screens;
};

} // namespace TavrinLib::Leagues
