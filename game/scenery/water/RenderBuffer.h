// A target that keeps a share of some size, such as the screen's.
#pragma once

#include "engine/render/Target.h"

class RenderBuffer {
public:
    bool RequireDepth = false;
    engine::TextureFormat Format = engine::RGBA8;
    float Downsample = 1;

    const engine::TargetRef& Target() const { return _target; } // none before the first refresh
    bool RefreshRT(int width, int height);                      // true when it took a new target
    engine::TargetForm FormFor(int width, int height) const;

    RenderBuffer() = default;
    RenderBuffer(bool requireDepth, engine::TextureFormat format, float downsample)
        : RequireDepth(requireDepth), Format(format), Downsample(downsample) {}

private:
    engine::TargetRef _target;
};
