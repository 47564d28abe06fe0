// Plays the animation of a lock closing on its target. The animator has the triggers "AimingStarted" and "AimLost"; its
// closing clip lasts a second.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Animator;
}

class UIGuidedWeaponAimingHud : public engine::Behaviour {
public:
    void SetActive(bool shown) { Owner().SetActive(shown); }
    void SetAnimation(bool aiming, float speedScale);

private:
    Ref<engine::Animator> _aimingAnimator;
    bool _isAnimationTriggered = false;
};
