// Draws the foam that floats on the surface, as "_FoamBuffer" of its material.
#pragma once

#include "game/scenery/water/BufferGenerator.h"

class FoamBufferGenerator : public BufferGenerator<FoamBufferGenerator> {
public:
    static bool FoamBufferEnabled() { return GraphicsLevel() > 1; }
    const char* ShaderMapName() const override { return "_FoamBuffer"; }
    float Downsample() const override { return 0.5f; }
    void ApplyTexture(const Ref<engine::Texture>& texture) override { ApplyToSurface(texture); }

protected:
    bool IsShown() const override { return FoamBufferEnabled(); }
};
