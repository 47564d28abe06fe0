/*
 * Calls Advance once a frame on the players and animators that are on. Their handlers may switch
 * others on or off meanwhile, so the list keeps its places until the loop is over.
 */
#include "engine/motion/MotionStep.h"

#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"

namespace engine {

static const Frame::Hook moveClips(Step::Motion, &MotionStep::Run, 1); // after tweens

void MotionStep::Run() {
    // Those added during the run wait for the next frame. Removed ones are only set to null and
    // erased below.
    size_t count = _all.size();
    for (size_t i = 0; i < count; i++) {
        std::visit(
            [](auto* one) {
                if (one) Tell::Guard(*one, "clip", [one] { one->Advance(Time::Delta); });
            },
            _all[i]);
    }
    std::erase_if(_all, [](const One& one) { return std::visit([](auto* of) { return !of; }, one); });
}

} // namespace engine
