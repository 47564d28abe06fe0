/*
 * Decides each frame whether the Shortcut on the same object may act; that Shortcut must exist,
 * even if disabled.
 */
#include "game/kit/framework/AnswerKey.h"

#include "engine/input/Input.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/widgets/Shortcut.h"

COMPONENT(AnswerKey)

void AnswerKey::SetAllowed(bool allowed) {
    _isAllowed = allowed;
    OnFrame();
}

void AnswerKey::OnFrame() {
    bool isTyping = engine::Input::IsTyping();
    // Enter may have ended the typing in this very frame, so the shortcut stays off for one frame
    // more.
    bool wasTyping = std::exchange(_wasTyping, isTyping); // the key itself ends it
    Find<engine::Shortcut>(engine::Own, engine::AlsoInactive)
        ->SetEnabled(_isAllowed && !isTyping && !wasTyping && !engine::PressGuard::HasScreenJustCome());
}
