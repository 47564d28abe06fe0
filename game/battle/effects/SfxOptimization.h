// Switches its object off at the two lower qualities.
#pragma once

#include "engine/core/Component.h"

class SfxOptimization : public engine::Component {
public:
    virtual void UpdateOptimization();

protected:
    void OnCreated() override { UpdateOptimization(); }
};
