/*
 * Puts a reward on the pop-up reached through Instance, unless the pop-up's own object is
 * inactive.
 */
#include "game/battle/hud/scores/MainMenuUiGrabEffect.h"

#include "engine/ui/widgets/Text.h"

COMPONENT(MainMenuUiGrabEffect, BASE(RewardPopUp), FIELD(_rewardText))

void MainMenuUiGrabEffect::OnCreated() { BecomeInstance(Instance, *this); }

void MainMenuUiGrabEffect::StartEffectGrab(int reward) {
    if (Owner().IsActive()) Play(*_rewardText, reward);
}
