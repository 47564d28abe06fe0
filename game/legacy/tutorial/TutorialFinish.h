// Lets a tutorial's step end the battle.
#pragma once

#include "engine/core/Behaviour.h"

class TutorialFinish : public engine::Behaviour {
public:
    void FinishTutorial();
};
