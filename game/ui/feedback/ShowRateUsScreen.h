// Lies in the hangar, and asks for a rating when the player has just taken a battle's reward and is in the mood for it.
#pragma once

#include "engine/core/Behaviour.h"

class ShowRateUsScreen : public engine::Behaviour {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnOnBattleRewardTaken(bool levelUp);
};
