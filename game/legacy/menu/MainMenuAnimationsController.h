// Plays a menu's decorative animators one after the other, for ever. Each must disable itself when it is through.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Animator;
}

class MainMenuAnimationsController : public engine::Behaviour {
protected:
    void OnStarted() override { StartRoutine(PlayInTurn()); }

private:
    engine::Routine PlayInTurn();

    std::vector<Ref<engine::Animator>> _animators;
    float _minActivationDelay = 10, _maxActivationDelay = 10; // seconds between two
};
