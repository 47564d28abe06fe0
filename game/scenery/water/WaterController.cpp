/*
 * Keeps the surface's shader and mesh in step with the applied graphics level, at start and at
 * each later change of the setting. The passes are looked up on creation so that enabling and
 * disabling can switch them; one that was not found is skipped. At level 0 the surface also takes
 * its wave values from the WaveBufferController.
 */
#include "game/scenery/water/WaterController.h"

#include "game/scenery/water/FoamBufferGenerator.h"
#include "game/scenery/water/ReflectionBufferGenerator.h"
#include "game/scenery/water/WaterBufferGenerator.h"
#include "game/scenery/water/WaveBufferController.h"

COMPONENT(WaterController, FIELD(TeselatedMesh, "teselatedMesh"), FIELD(PlainMesh, "plainMesh"))

String WaterController::GetWaterShaderName() {
    switch (GameSettings::Settings().GraphicsLevel.AppliedValue()) {
    case 0: return "Environment/Water/WaterMinimal";
    case 1: return "Environment/Water/WaterNormal";
    case 2: return "Environment/Water/WaterTesselated";
    default: return {};
    }
}

void WaterController::OnCreated() {
    using engine::Scenes, engine::AlsoInactive;
    _passes = {Scenes::Find<WaterBufferGenerator>(AlsoInactive), Scenes::Find<FoamBufferGenerator>(AlsoInactive),
               Scenes::Find<ReflectionBufferGenerator>(AlsoInactive)};
    _material = Find<engine::MeshRenderer>()->Material(); // before a pass writes its target into the shared one
}

void WaterController::OnStarted() {
    // The subscription serves later changes, so the level already in force is applied by the
    // direct call that follows.
    GameSettings::Settings().GraphicsLevel.OnSettingApplied.Subscribe(this, &WaterController::ApplySettings);
    ApplySettings();
}

void WaterController::SwitchPasses(bool on) {
    for (const Ref<engine::Behaviour>& pass : _passes)
        if (pass) pass->SetEnabled(on); // they may have gone before it
}

void WaterController::ApplySettings() {
    const int level = GameSettings::Settings().GraphicsLevel.AppliedValue();
    _material->SetShader(engine::Shader::Find(GetWaterShaderName()));
    if (level == 0) CopyWaves();
    // Levels 0 and 1 share the plain mesh; only from 2 on does the shader get the tesselated one.
    Find<engine::MeshHolder>()->SharedMesh = level > 1 ? TeselatedMesh : PlainMesh;
}

void WaterController::CopyWaves() {
    // Uses the instance without a check, so the wave sheet must have been created before level 0
    // is applied.
    const engine::Material& waves = *WaveBufferController::Instance->WaveBufferMaterial();
    // The copy works by name, so both shaders must use the same property names; textures and
    // numbers need a loop each because they are read as different types.
    for (const char* name : {"_MainWaterTex", "_DetailWaterTex"})
        _material->Set(name, waves.Get<Ref<engine::Texture>>(name));
    for (const char* name : {"_WaveScale", "_DetailIntensity", "_MainTexSize", "_DetailTexSize"})
        _material->Set(name, waves.Get<float>(name));
}
