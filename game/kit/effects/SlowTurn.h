// Turns its object for ever, as the rays behind a reward do.
#pragma once

#include "engine/core/Behaviour.h"

class SlowTurn : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    float _seconds = 48; // for a whole turn
};
