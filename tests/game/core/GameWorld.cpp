/*
 * Builds a whole game around a headless app: the constructor registers core and then game services
 * in the shared container, switches the config to local state, makes a player and completes the
 * init. StartAnew can run again later, which replaces Player and hands the new logic to the
 * container.
 */
#include "tests/game/core/GameWorld.h"

#include "game/core/InitableMonoBehaviour.h"
#include "game/core/Services.h"
#include "game/services/Services.h"
#include "game/services/VelkarisConfig.h"
#include "sharedlogic/engine/DefaultStateFactory.h"

GameWorld::GameWorld(engine::AppMode mode, int width, int height) : App(width, height, mode) {
    Container& container = ContainerHolder::Get();
    container.IgnoreResolveErrors = true;
    core::RegisterServices(container);
    services::RegisterServices(container);
    container.Resolve<VelkarisConfig>()->UseLocalState = true;
    StartAnew();
    GameInitState::Complete();
}

void GameWorld::StartAnew() {
    Player = New<SharedLogicCore>(DefaultStateFactory::MakeDefaultState(Guid::NewGuid()),
                                  ContainerHolder::Get().Resolve<Definitions>());
    core::UseSharedLogic(ContainerHolder::Get(), Player);
}
