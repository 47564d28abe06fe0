/*
 * Plays the clips of one life and remembers between calls whether the boat has already sunk, so
 * that a repeated call dims it instead of sinking it again.
 */
#include "game/battle/hud/modes/UIElementShipLifeIcon.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/widgets/Image.h"

COMPONENT(UIElementShipLifeIcon, FIELD(_shipImageNormal), FIELD(_animation))

void UIElementShipLifeIcon::Enable(bool enable) {
    Owner().SetActive(enable);
    // Unless UpdateState was called before, the clip and the memory of the sinking stay as they
    // are.
    if (!std::exchange(_needToUpdateState, false)) return;
    _animation->Play("UIKillscreenLife_reset");
    _damagedAnimPlayed = false;
}

void UIElementShipLifeIcon::ShowDamagedAnimation() {
    _animation->Stop();
    _animation->Play(std::exchange(_damagedAnimPlayed, true) ? "UIKillscreenLife_disable"
                                                             : "UIKillscreenLife_disappear");
}
