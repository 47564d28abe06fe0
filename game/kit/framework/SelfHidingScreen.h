// Base of dialogs that go away by themselves once the player has answered. The wish can turn after a while, and an
// opening clip can hold the dialog until it has been seen.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/motion/ClipPlayer.h"

namespace TavrinLib::UI {

class SelfHidingScreen : public engine::Behaviour {
public:
    bool IsAutoHide() const { return _isAutoHide && !IsHIdeBlockedByAnim(); }
    bool IsHIdeBlockedByAnim() const { return _isHideBlockedByAnim && _animation && _animation->IsPlaying(); }
    // With a delay, in real seconds, it becomes the opposite after that time.
    void SetAutoHide(bool isAutoHide, float delayToInvert = 0);

    void OnAnimEventBlockAutoHide() { _isHideBlockedByAnim = true; } // called by events of the clip
    void OnAnimEventUnblockAutoHide() { _isHideBlockedByAnim = false; }

protected:
    void OnCreated() override;

    Ref<engine::ClipPlayer> _animation; // of the same object; most have none

private:
    engine::Routine InvertAutoHideDelay(float delay);

    bool _isAutoHide = true;
    bool _isHideBlockedByAnim = false;
};

} // namespace TavrinLib::UI
