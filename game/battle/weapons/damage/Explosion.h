// Sets a piece of debris spinning whenever it is switched on.
#pragma once

#include "engine/core/Behaviour.h"

class Explosion : public engine::Behaviour {
public:
    float power = 10;
    Vec3 vector = Vec3::Forward();

protected:
    void OnEnabled() override;
};
