// Destroys its object some seconds after its start, active or not.
#pragma once

#include "engine/core/Behaviour.h"

class DestroyByTime : public engine::Behaviour {
public:
    float time = 1;

protected:
    void OnStarted() override;
};
