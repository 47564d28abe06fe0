/*
 * Notify only queues. OnFrame starts ShowCurrent when nothing is current, and the routine fades
 * the text in, holds it, fades it out and clears `_currentMessage`, which lets the next one begin.
 * A non-empty current text is thus the sign that the display is busy.
 */
#include "game/battle/hud/frame/UIMissionMessages.h"

#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/frame/UIAlphaInterpolator.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(UIMissionMessages, FIELD(ErrorCanvasGroup), FIELD(AlphaInterpolator), FIELD(MessageText), HANDLER(Notify))

void UIMissionMessages::OnCreated() {
    if (!instance) instance = this;
}

void UIMissionMessages::OnStarted() {
    ErrorCanvasGroup->SetAlpha(0);
    AlphaInterpolator->SetValue(0);
}

void UIMissionMessages::Notify(const String& msg) {
    if (!msg.IsNullOrEmpty()) _missionMessages.push_back({msg});
}

void UIMissionMessages::OnFrame() {
    if (!_currentMessage.text.IsNullOrEmpty() || _missionMessages.empty()) return;
    // Set before the routine starts, so the next frame does not start another for the same
    // message.
    _currentMessage = _missionMessages.front();
    StartRoutine(ShowCurrent());
}

engine::Routine UIMissionMessages::ShowCurrent() {
    MessageText->SetText(_localization->Get(_currentMessage.text));
    AlphaInterpolator->SetValue(1);
    co_await engine::Seconds(5);
    AlphaInterpolator->SetValue(0);
    // Time for the fade to end before the text can change.
    co_await engine::Seconds(1);
    // New messages join at the back, so the first is still the one just shown.
    _missionMessages.erase(_missionMessages.begin());
    _currentMessage = {};
}
