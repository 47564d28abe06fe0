/*
 * Turns each change of the aiming flag into one trigger.
 */
#include "game/battle/targeting/UIGuidedWeaponAimingHud.h"

#include "engine/motion/Animator.h"

void UIGuidedWeaponAimingHud::SetAnimation(bool aiming, float speedScale) {
    // Repeated calls with the same flag end here, so a new speed takes effect only together with a
    // change.
    if (std::exchange(_isAnimationTriggered, aiming) == aiming) return;
    _aimingAnimator->SetSpeed(speedScale);
    if (_aimingAnimator->Owner().IsActiveInHierarchy())
        _aimingAnimator->SetTrigger(aiming ? "AimingStarted" : "AimLost");
}

COMPONENT(UIGuidedWeaponAimingHud, FIELD(_aimingAnimator))
