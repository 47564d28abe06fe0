/*
 * Looks up the scene's timer once at the start, then copies its time and colour to the label each
 * frame.
 */
#include "game/battle/hud/frame/UIMissionTimer.h"

#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/frame/ZYV_TimeController.h"

COMPONENT(UIMissionTimer, FIELD(CanvasGroup), FIELD(TimerText))

void UIMissionTimer::OnStarted() {
    _timerController = ZYV_TimeController::instance;
    if (!_timerController) CanvasGroup->SetAlpha(0);
}

void UIMissionTimer::OnFrame() {
    if (!_timerController) return;
    // The text is formed anew only when the value has changed; the colour below is set regardless.
    if (_time.Becomes(_timerController->DurationTime)) TimerText->SetText(_timerController->GetTime());
    TimerText->SetColour(_timerController->GetTimeLabelColor());
}
