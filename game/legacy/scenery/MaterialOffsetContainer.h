// The two materials of the lines between bases on their map, one for each direction.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"

class MaterialOffsetContainer : public engine::Behaviour {
public:
    Ref<engine::Material> LeftMat, RightMat;
};
