// Draws how the surface leans, with swell, rings and wakes, as the global "_WaterBuffer". Red and blue are the lean.
#pragma once

#include "game/scenery/water/BufferGenerator.h"

class WaterBufferGenerator : public BufferGenerator<WaterBufferGenerator> {
public:
    static bool WaterBufferEnabled() { return GraphicsLevel() > 0; }
    const char* ShaderMapName() const override { return "_WaterBuffer"; }
    const Ref<engine::Texture>& GreenTexture(); // calm water

protected:
    bool IsShown() const override { return WaterBufferEnabled(); }
    Ref<engine::Texture> Placeholder() override { return GreenTexture(); }

private:
    Ref<engine::Texture> _greenTexture;
};
