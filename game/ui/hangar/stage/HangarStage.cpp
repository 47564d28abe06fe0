#include "game/ui/hangar/stage/HangarStage.h"

#include "base/Container.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "engine/render/Sprite.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"

COMPONENT(HangarStage, BASE(InitableMonoBehaviour), FIELD(_camera), FIELD(_fieldOfView))

void HangarStage::OnCreated() {
    engine::Shader::WarmUp({"boat", "decal", "emblem", "dock", "dock_stone", "dock_shaft"});
    engine::Sprite::WarmUp();
    engine::Screen::OnResized.Subscribe(this, &HangarStage::FitCamera);
    FitCamera();
}

void HangarStage::FitCamera() {
    constexpr float Usual = 16.f / 9;
    float wider = std::max(1.f, Usual / engine::Screen::Aspect());
    if (_camera) _camera->fieldOfView = 2 * std::atan(std::tan(_fieldOfView * Radians / 2) * wider) / Radians;
}

void HangarStage::SafeStart() { ContainerHolder::Get().Resolve<SubmarineCustomizationBehaviour>(); }
