/*
 * Starts the quest list on its own when the first scene is the example's. One task installs the
 * services and the next the player, in that order. Both complete within Run, as nothing here waits
 * for a server.
 */
#include "game/legacy/examples/quests/QuestsExample.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "game/legacy/examples/Harness.h"

COMPONENT(QuestsDefinitionsContainer)
COMPONENT(ConflictPlayer)

QuestsTestDefinitions::QuestsTestDefinitions() {
    Table(Localization, "Localization");
    // Quests and rewards have a map beside their list, while the texts have the list alone.
    Table(Quests, "Quests", QuestsDict);
    Table(ChestsRewardDefs, "ChestRewards", ChestsRewardDefDict);
}

namespace TavrinLib::Quests {

static const engine::AppPart questsExamplePart(
    "quests example", [] { engine::App::OnBeforeFirstScene.Subscribe(&Initializer::InitOnLevelLoad); }, nullptr);

struct TaskInitDependencyInjection : Task {
    void Run() override {
        Harness::InstallServices<QuestsDefinitionsContainer>();
        OnComplete(*this);
    }
};

struct TaskInitScene : Task {
    void Run() override {
        // No profile is passed here, unlike in the leagues' example, where the server sends one.
        Harness::InstallPlayer<QuestsDefinitionsContainer>();
        OnComplete(*this);
    }
};

void Initializer::InitOnLevelLoad(const String& scene) {
    if (scene != "QuestsExampleScene") return;
    Harness::Start(New<TaskInitDependencyInjection>(), New<TaskInitScene>());
}

} // namespace TavrinLib::Quests
