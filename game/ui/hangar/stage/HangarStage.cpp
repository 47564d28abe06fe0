#include "game/ui/hangar/stage/HangarStage.h"

#include "base/Container.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"
#include "engine/sound/Sound.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"

COMPONENT(HangarStage, BASE(InitableMonoBehaviour), FIELD(_caustics), FIELD(_depths), FIELD(_depthsBelow),
          FIELD(_depthsFade), FIELD(_camera), FIELD(_fieldOfView))

void HangarStage::OnCreated() {
    engine::Shader::SetGlobal("_CausticsTex", engine::Texture::Named("caustics"));
    engine::Shader::SetGlobal("_CausticsParams", Vec4(_caustics, 0));
    engine::Shader::SetGlobal("_FadeColor", _depths);
    engine::Shader::SetGlobal("_FadeHeight", _depthsBelow);
    engine::Shader::SetGlobal("_FadeLength", _depthsFade);
    engine::Shader::WarmUp({"boat", "decal", "emblem", "dock", "dock_shaft"});
    engine::Screen::OnResized.Subscribe(this, &HangarStage::FitCamera);
    FitCamera();
    engine::Sound::Play("ambience_hangar");
    engine::Sound::Play("music_hangar");
}

void HangarStage::FitCamera() {
    constexpr float Usual = 16.f / 9;
    float wider = std::max(1.f, Usual / engine::Screen::Aspect());
    if (_camera) _camera->fieldOfView = 2 * std::atan(std::tan(_fieldOfView * Radians / 2) * wider) / Radians;
}

void HangarStage::OnDestroyed() {
    engine::Shader::SetGlobal("_FadeLength", 0.f);
    engine::Sound::FadeOut("ambience_hangar", 1);
    engine::Sound::FadeOut("music_hangar", 1);
}

void HangarStage::SafeStart() { ContainerHolder::Get().Resolve<SubmarineCustomizationBehaviour>(); }
