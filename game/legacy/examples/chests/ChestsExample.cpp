/*
 * Sets up the chests' example: its four tables, the services around them and a player with just
 * the modules that chests need. The Initializer in the scene hands two tasks to the harness; the
 * first installs the container with the tables, and the second resolves those tables from it to
 * build the state engine.
 */
#include "game/legacy/examples/chests/ChestsExample.h"

#include "game/legacy/examples/chests/ChestExampleGame.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/ChestModule.h"

COMPONENT(ChestDefinitionsContainer)

ChestsTestDefinitions::ChestsTestDefinitions() {
    // No map is passed for these tables, so an index by id is reachable through the container
    // alone and not through a member of the set.
    Table(ChestsRewardDefs, "ChestRewards");
    Table(ChestsRewardPoolDefs, "ChestRewardsPool");
    Table(ChestDefs, "Chests");
    Table(ChestsRewardPoolListDefs, "ChestRewardsPoolList");
}

const ChestTestDefinitions& ChestTestDefinitions::Instance() {
    // Load resolves the game's Definitions from the global container, so that container must be
    // installed before the first call. The set itself is temporary; its lists are handles, and the
    // copies keep the rows.
    static const ChestTestDefinitions instance = [] {
        ChestsTestDefinitions set;
        set.Load(ChestsTestDefinitions::File);
        return ChestTestDefinitions{set.ChestsRewardDefs, set.ChestsRewardPoolDefs, set.ChestsRewardPoolListDefs,
                                    set.ChestDefs};
    }();
    return instance;
}

namespace TavrinLib::Chests {

COMPONENT(Initializer)

struct TaskInitDependencyInjection : Task {
    void Run() override {
        Container& container = Harness::InstallServices<ChestDefinitionsContainer>();
        RegisterEngineSingleton<ChestExampleGame>(container, "", true);
        AnswerWith<IChestsConcreteGameInterface, ChestExampleGame>(container);
        OnComplete(*this);
    }
};

// The game's chest module would drop the example's ships and items, which it doesn't know.
struct TaskInitScene : Task {
    void Run() override {
        // Static, because the module list carries only its address, which has to stay valid after
        // Run returns.
        static const ModuleType plainChests{"ChestModule", &record::TypeOf<Ref<ChestModule::StateRecord>>,
                                            &ModuleRegistration<ChestModule>::Provide};
        Harness::InstallPlayer<ChestDefinitionsContainer>(DefaultStateFactory::MakeDefaultState(Guid()),
                                                          {ModuleType::Find("RandomModule"), &plainChests});
        OnComplete(*this);
    }
};

// A second Initializer also creates its tasks here, but Run then destroys its owner and never
// queues them.
void Initializer::OnCreated() { Run(Instance, New<TaskInitDependencyInjection>(), New<TaskInitScene>()); }

} // namespace TavrinLib::Chests
