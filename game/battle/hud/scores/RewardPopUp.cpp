/*
 * Writes a reward such as "+5", shows the animator's object and starts the timer that hides it.
 */
#include "game/battle/hud/scores/RewardPopUp.h"

#include "engine/motion/Animator.h"
#include "engine/ui/widgets/Text.h"

COMPONENT(RewardPopUp, FIELD(_animator), HANDLER(StopEffect))

void RewardPopUp::Play(engine::Text& rewardText, int reward) {
    rewardText.SetText(Format("+{}", reward));
    _animator->Owner().SetActive(true);
    _animator->SetTrigger("KillEffect");
    // Otherwise an earlier reward's timer would hide this one too soon.
    _hiding.Stop();
    _hiding = CallLater(5, [this] { StopEffect(); });
}

void RewardPopUp::StopEffect() { _animator->Owner().SetActive(false); }
