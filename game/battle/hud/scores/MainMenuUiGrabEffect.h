// The pop-up for pearls that the local player has picked up.
#pragma once

#include "game/battle/hud/scores/RewardPopUp.h"

class MainMenuUiGrabEffect : public RewardPopUp {
public:
    static inline Ref<MainMenuUiGrabEffect> Instance;

    void StartEffectGrab(int reward);

protected:
    void OnCreated() override;

private:
    Ref<engine::Text> _rewardText;
};
