#include "game/kit/framework/SelfHidingScreen.h"

namespace TavrinLib::UI {

void SelfHidingScreen::OnCreated() {
    _animation = Find<engine::ClipPlayer>();
    if (!_animation || !_animation->playsAutomatically || _animation->Clips().Count() == 0) return;
    // The clip starts only later, but an answer must not hide the dialog before that either.
    for (const engine::ClipEvent& event : _animation->Clips()[0]->events)
        if (event.call == "OnAnimEventBlockAutoHide") _isHideBlockedByAnim = true;
}

void SelfHidingScreen::SetAutoHide(bool isAutoHide, float delayToInvert) {
    _isAutoHide = isAutoHide;
    if (delayToInvert > 0) StartRoutine(InvertAutoHideDelay(delayToInvert));
}

engine::Routine SelfHidingScreen::InvertAutoHideDelay(float delay) {
    co_await engine::RealSeconds(delay);
    _isAutoHide = !IsAutoHide();
}

COMPONENT(SelfHidingScreen, HANDLER(OnAnimEventBlockAutoHide), HANDLER(OnAnimEventUnblockAutoHide))

} // namespace TavrinLib::UI
