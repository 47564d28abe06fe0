// A wide blur from few samples: each pass draws the picture at half its size and back again.
#pragma once

#include "engine/render/Material.h"
#include "engine/render/Target.h"

class KawaseDualBlur {
public:
    KawaseDualBlur();
    void Blur(const engine::TargetRef& target, float baseDownscaleFactor, int passCount); // in place
    void Dispose() { _material = {}; }

private:
    Ref<engine::Material> _material;
};
