// Base of the two pop-ups that show what a deed has just earned: plays an animator, and hides it five seconds later.
#pragma once

#include "game/battle/hud/HudParts.h"

class RewardPopUp : public engine::Behaviour {
public:
    void StopEffect();

protected:
    void Play(engine::Text& rewardText, int reward);

private:
    Ref<engine::Animator> _animator; // with the trigger "KillEffect"
    engine::Running _hiding;
};
