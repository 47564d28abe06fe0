// How a pass of a shader is drawn: what its `#state` line says.
#pragma once

#include "base/Enum.h"

namespace engine {

ENUM_HERE(BlendKind, Off, Alpha, Add, Multiply, Premultiplied, Screen)
ENUM_HERE(CullKind, Back, Front, Off)
ENUM_HERE(DepthTest, Less, Always, Equal, Greater)

struct PassState {
    BlendKind blend = BlendKind::Off;
    CullKind cull = CullKind::Back;
    DepthTest test = DepthTest::Less;
    bool depthRead = true, depthWrite = true;
    uint8_t mask = 15; // red 1, green 2, blue 4, alpha 8
    float offset = 0;  // pushes it away from the camera, against flicker on flat neighbours
    bool operator==(const PassState&) const = default;
};

} // namespace engine
