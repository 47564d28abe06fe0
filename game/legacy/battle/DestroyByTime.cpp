/*
 * Schedules the destruction once; changing the time afterwards has no effect.
 */
#include "game/legacy/battle/DestroyByTime.h"

COMPONENT(DestroyByTime, FIELD(time))

void DestroyByTime::OnStarted() {
    CallLater(time, [this] { Owner().Destroy(); });
}
