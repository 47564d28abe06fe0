/*
 * Waits after each child it shows, so the second child appears at once.
 */
#include "game/legacy/widgets/CardTimer.h"

COMPONENT(CardTimer, FIELD(_Timer, "timer"))

engine::Routine CardTimer::Reveal() {
    for (int i = 1; i < Place().ChildCount(); i++) {
        Place().Child(i).Owner().SetActive(true);
        co_await engine::Seconds(_Timer);
    }
}
