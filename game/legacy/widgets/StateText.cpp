/*
 * Writes a message and clears it after a wait.
 */
#include "game/legacy/widgets/StateText.h"

namespace TavrinLib::UI {

COMPONENT(StateText, FIELD(_widgetSpawner))

void StateText::ShowMessage(const String& text, float time, float) { StartRoutine(Message(text, time)); }

// The text is taken by value because the routine may run on after the caller's string is gone.
engine::Routine StateText::Message(String text, float time) {
    _widgetSpawner->SetText(text);
    co_await engine::Seconds(time);
    _widgetSpawner->SetText("");
}

} // namespace TavrinLib::UI
