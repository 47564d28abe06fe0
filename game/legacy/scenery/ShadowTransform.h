// Keeps its object facing away from the world's origin.
#pragma once

#include "engine/core/Behaviour.h"

class ShadowTransform : public engine::Behaviour {
protected:
    void OnFrame() override;
};
