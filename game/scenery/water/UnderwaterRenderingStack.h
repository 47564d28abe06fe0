// Tells all shaders what the water of this scene is like, each time it is enabled; the values stay when it goes. The
// vessels' physics reads "_SeaLevel" back. It resets the shadow map's matrix, so it stands before a
// StaticCascadeShadowsRenderer in the scene.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Texture.h"

class UnderwaterRenderingStack : public engine::Behaviour {
protected:
    void OnEnabled() override;

private:
    Ref<engine::Texture> _causticsTexture;
    Vec4 _causticsParams{0, 0, 0, 0}; // metres that the web of light covers, speed, strength
    float _lightingFadeStartDistance = 500, _lightingFadeLength = 500, _maxLightingFade = 0.5f;
    float _fadeHeight = 0, _fadeLength = 0; // below that height everything sinks into the colour
    Colour _fadeColor{0, 0, 0, 0};
    float _seaLevel = 0, _minSeaLevel = 0;
    bool _useSimpleShadingModel = false; // for shaders with two light models; those shipped have one
};
