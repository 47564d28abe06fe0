/*
 * Collects the level's elements once at creation and later passes each mode change to them, while
 * the fog is switched off or set back to the mode found at the start.
 */
#include "game/battle/level/ZYV_Scene.h"

#include "engine/core/Scenes.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Screen.h"
#include "game/battle/level/EnviromentElement.h"

COMPONENT(ZYV_Scene, FIELD(Scene), HANDLER(OnSensorModeChanged))

void ZYV_Scene::OnCreated() {
    constexpr int CloseFit = 0, StableFit = 1;
    instance = this;
    _fogByDefault = engine::Fog::Mode;
    // Elements created after this moment are not in the list and keep their look.
    _enviromentList = engine::Scenes::All<EnviromentElement>();
    engine::Quality::ShadowFit = Scene == SceneType::BASE ? CloseFit : StableFit;
}

void ZYV_Scene::OnSensorModeChanged(bool mode) {
    for (const Ref<EnviromentElement>& element : _enviromentList)
        if (element) element->SetSensorMode(mode);
    engine::Fog::Mode = mode ? engine::FogMode::Off : _fogByDefault;
}
