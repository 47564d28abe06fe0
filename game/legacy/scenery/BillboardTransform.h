// Turns its object towards each camera that is about to draw it.
#pragma once

#include "engine/core/Behaviour.h"

class BillboardTransform : public engine::Behaviour {
protected:
    void OnWillRender(engine::Camera& camera) override;
};
