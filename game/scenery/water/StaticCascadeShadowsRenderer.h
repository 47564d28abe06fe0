// Draws the shadows of what never moves, once each time it is enabled, through the camera on its object; that camera
// stays switched off. It stands late in the scene: after all that casts a shadow, and after the
// UnderwaterRenderingStack, which would reset its matrix.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Target.h"

class StaticCascadeShadowsRenderer : public engine::Behaviour {
public:
    engine::TargetRef DepthTexture;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void RenderMap();

    int _shadowResolution = 2048;
    bool _enabled = true; // "drawsMap" in templates
};
