/*
 * The loading runs as a routine on an object that outlives the scene it replaces, so one piece of
 * code can start both loads, wait for them and judge the result. The scene names are shared state
 * in Utilities and have to be set before this scene starts.
 */
#include "game/start/LevelLoader.h"

#include "engine/core/Scenes.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/Utilities.h"
#include "game/kit/framework/Gui.h"

using engine::Scenes;

COMPONENT(LevelLoader)
COMPONENT(UiLoadingCanvas, FIELD(_deviceHint))

engine::Routine LevelLoader::LoadLevel() {
    ContainerHolder::Get().Resolve<Gui>()->CloseScreens();
    Owner().KeepAcrossScenes();   // to see how it ends
    co_await engine::NextFrame(); // so that the loading picture stands

    bool hasMission = !Utilities::AdditiveSceneToLoad.IsNullOrEmpty();
    String level = Utilities::FindShippedScene(Utilities::SceneToLoad);
    String mission = Utilities::FindShippedScene(Utilities::AdditiveSceneToLoad);
    // An empty mission name is fine, but one that was given and has no shipped scene fails the
    // whole load before anything starts.
    bool failed = level.IsNull() || (hasMission && mission.IsNull());
    if (!failed) {
        Ref<engine::SceneLoad> levelLoad = Scenes::LoadNow(level), missionLoad;
        if (hasMission) missionLoad = Scenes::LoadNow(mission, engine::LoadMode::Add);
        co_await levelLoad;
        co_await missionLoad;
        failed = levelLoad->Failed() || (missionLoad && missionLoad->Failed());
    }
    if (failed) {
        Log::Error("The level \"{}\" with \"{}\" cannot be loaded", Utilities::SceneToLoad,
                   Utilities::AdditiveSceneToLoad);
        Utilities::OnLevelNotLoaded();
        Scenes::Load("hangar");
    }
    Owner().Destroy();
}

void UiLoadingCanvas::OnEnabled() {
    constexpr int TimesToShow = 2;
    constexpr const char* ShownKey = "TUTORIAL_DEVICE_SHOW";
    int shown = PlayerPrefsExtended::GetInt(ShownKey);
    _deviceHint->SetActive(shown < TimesToShow);
    // Stored counts 0 and 1 show the hint and become 1 and 2; at 2 it stays hidden and nothing
    // more is written.
    if (shown < TimesToShow) PlayerPrefsExtended::SetInt(ShownKey, shown + 1);
}
