// Switches an animator off once it leaves the state that has this.
#pragma once

#include "engine/motion/Animator.h"

struct DeactivateAnimatorOnFinishStateBehaviour : engine::StateBehaviour {
    void OnExit(engine::Animator& animator) override { animator.SetEnabled(false); }
};
