/*
 * Copies the scene's water settings into global shader values and keywords in one go. This happens
 * only on enabling, so a field that changes later has no effect until the component is enabled
 * again.
 */
#include "game/scenery/water/UnderwaterRenderingStack.h"

#include "engine/render/Shader.h"
#include "game/core/Utilities.h"

COMPONENT(UnderwaterRenderingStack, FIELD(_causticsTexture), FIELD(_causticsParams), FIELD(_lightingFadeStartDistance),
          FIELD(_lightingFadeLength), FIELD(_maxLightingFade), FIELD(_fadeHeight), FIELD(_fadeLength),
          FIELD(_fadeColor), FIELD(_seaLevel), FIELD(_minSeaLevel), FIELD(_useSimpleShadingModel))

void UnderwaterRenderingStack::OnEnabled() {
    using engine::Shader;
    // Global values outlive the component that set them, so a matrix left by an earlier scene is
    // cleared here.
    Shader::SetGlobal("_CachedShadowProjection", Mat4::Scale(Vec3(0)));
    Shader::SetGlobal("_CausticsTex", _causticsTexture);
    Shader::SetGlobal("_CausticsParams", _causticsParams);
    Shader::SetGlobal("_LightingFadeStartDistance", _lightingFadeStartDistance);
    Shader::SetGlobal("_LightingFadeLength", _lightingFadeLength);
    Shader::SetGlobal("_MaxLightingFade", _maxLightingFade);
    Shader::SetGlobal("_FadeHeight", _fadeHeight);
    Shader::SetGlobal("_FadeLength", _fadeLength);
    Shader::SetGlobal("_FadeColor", _fadeColor);
    Shader::SetGlobal("_SeaLevel", _seaLevel);
    // Goes to the shaders as a number, 1 or 0. It is sampled at this moment, so the menu flag must
    // be right before the component is enabled.
    Shader::SetGlobal("_IsInMainMenu", Utilities::IsMainMenu ? 1.f : 0.f);
    Shader::SetGlobal("_MinSeaLevel", _minSeaLevel);
    Shader::SetKeyword("ENGINE_STANDARD_SIMPLE", _useSimpleShadingModel);
    // Keywords are global too, so those that are not wanted are switched off explicitly instead of
    // being left as they were.
    Shader::SetKeyword("ENABLE_TERRAIN_SHADOWS", false);
    Shader::SetKeyword("ENABLE_TERRAIN_COLOR_GRADING", false);
    Shader::SetKeyword("ENABLE_TERRAIN_CAUSTICS", true);
}
