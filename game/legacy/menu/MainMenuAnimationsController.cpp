/*
 * One endless routine enables an animator, polls each frame until it has been disabled again, then
 * pauses for a random delay.
 */
#include "game/legacy/menu/MainMenuAnimationsController.h"

#include "engine/maths/Random.h"
#include "engine/motion/Animator.h"

COMPONENT(MainMenuAnimationsController, FIELD(_animators), FIELD(_minActivationDelay), FIELD(_maxActivationDelay))

engine::Routine MainMenuAnimationsController::PlayInTurn() {
    for (const Ref<engine::Animator>& animator : _animators) animator->SetEnabled(false);
    for (;;) {
        for (const Ref<engine::Animator>& animator : _animators) {
            animator->SetEnabled(true);
            while (animator->Enabled()) co_await engine::NextFrame();
            co_await engine::Seconds(engine::Random::Shared().Range(_minActivationDelay, _maxActivationDelay));
        }
        // With no animators the inner loop never suspends, so without this wait the endless loop
        // would freeze the game.
        co_await engine::NextFrame();
    }
}
