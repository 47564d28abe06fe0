// Lets a coarser level of detail use the lightmap of the finest one, which is its parent's first child.
#pragma once

#include "engine/core/Behaviour.h"

class CopyLightmap : public engine::Behaviour {
public:
    void Rebake();
};
