// Adds the glow of all FakePointLights to a camera's picture, at quality 3. A child camera draws where surfaces are and
// how they face; each light shines on that in a small buffer, which is blurred and added. While no light burns, nothing
// is drawn. It looks at the quality when it is created, so another one shows from the next scene on.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "game/scenery/lights/KawaseDualBlur.h"

class FakePointLightRenderer : public engine::Behaviour {
public:
    static inline int MaxLightCount = 10;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnAfterRender() override;

private:
    void TakeTargets();
    void SetUpCamera();
    void DrawLights();
    void BlurOnto(const engine::TargetRef& output);

    Ref<engine::Camera> _parentCamera;
    Ref<engine::Mesh> _lightMesh;
    engine::LayerSet DepthLayerMask = engine::Layers::Everything;
    int _downscaleRatio = 4;
    bool _useKawaseBlur = false;
    int _kawaseBlurIterationsCount = 1;

    bool _active = false, _initialized = false;
    Ref<engine::Camera> _camera; // draws `_depthNormalsTexture`
    engine::TargetRef _depthNormalsTexture, _lightBuffer;
    Ref<engine::Material> _additiveBlitMaterial, _blurMaterial;
    std::optional<KawaseDualBlur> _kawaseDualBlur;
};
