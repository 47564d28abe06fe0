// Draws what the surface mirrors, as "_ReflectionBuffer" of its material: its camera is the mirror image of the one
// above it in the hierarchy, in the plane y = -VerticalOffset / 2.
#pragma once

#include "engine/render/Atmosphere.h"
#include "game/scenery/water/BufferGenerator.h"

class ReflectionBufferGenerator : public BufferGenerator<ReflectionBufferGenerator> {
public:
    // Set while the view is nearly still: the mirror is then kept over a few frames.
    static inline bool CacheReflection = false;

    Ref<engine::Light> Light; // none: the one named "Directional Light"
    float VerticalOffset = 3.2f;

    static bool ReflectionBufferEnabled() { return GraphicsLevel() > 0; }
    static Mat4 CalculateReflectionMatrix(Vec4 plane);
    const char* ShaderMapName() const override { return "_ReflectionBuffer"; }
    float Downsample() const override { return GraphicsLevel() > 1 ? 0.5f : 0.25f; }
    void ApplyTexture(const Ref<engine::Texture>& texture) override { ApplyToSurface(texture); }

protected:
    bool IsShown() const override { return ReflectionBufferEnabled(); }
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnBeforeCull() override;
    void OnBeforeRender() override;
    void OnAfterRender() override;

private:
    Mat4 _reflection = CalculateReflectionMatrix({0, 1, 0, 0});
    int _framesKept = 0; // since the mirror was drawn
};
