#include "game/start/InitScene.h"

#include "engine/core/Scenes.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/launch/MultiplayerLobbyRef.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/framework/UiEmpty.h"
#include "game/ui/play/BattleRequest.h"
#include "sharedlogic/modules/TutorialModule.h"

COMPONENT(InitScene, BASE(InitableMonoBehaviour))
COMPONENT(InitialSceneLoader, BASE(InitableMonoBehaviour))

void InitScene::SafeStart() {
    ContainerHolder::Get().Resolve<Gui>()->Show<Keldrath::UiEmpty>(GuiScreenType::InBattleScreen);
}

void InitialSceneLoader::OnInitComplite() {
    Keldrath::GameStatistics::OnTimeToLoadMenu();
    if (Service<TutorialModule>()->IsTutorialCompleted(TutorialType::battle) || !MultiplayerLobbyRef::Lobby())
        engine::Scenes::Load("hangar");
    else
        BattleRequest::StartTutorial();
}
