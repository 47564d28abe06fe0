// Marks an effect as one that shakes the camera. Nothing acts on it: `SceneSfxBase` has settings of its own.
#pragma once

#include "engine/core/Component.h"

class EffectControl : public engine::Component {
public:
    bool shake = false, shakeBig = false;
};
