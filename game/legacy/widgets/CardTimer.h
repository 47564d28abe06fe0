// Reveals its children one after the other. The first one is not touched.
#pragma once

#include "engine/core/Behaviour.h"

class CardTimer : public engine::Behaviour {
protected:
    void OnStarted() override { StartRoutine(Reveal()); }

private:
    engine::Routine Reveal();

    float _Timer = 0; // seconds between two cards
};
