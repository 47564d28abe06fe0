/*
 * Runs down its time and the flare's brightness side by side; neither waits for the other.
 */
#include "game/battle/effects/TimeOutDestroyFlare.h"

#include "engine/core/Time.h"
#include "engine/render/LensFlare.h"

COMPONENT(TimeOutDestroyFlare, FIELD(flare), FIELD(brithnessSpeed), FIELD(_delaytime))

void TimeOutDestroyFlare::OnStarted() {
    if (flare) _flr = Find<engine::LensFlare>();
}

void TimeOutDestroyFlare::OnFrame() {
    if ((_delaytime -= engine::Time::Delta) <= 0) Owner().Destroy();
    // At the default speed this takes off 0.01 * 30 = 0.3 a second, whatever the frame rate, and
    // stops at 0.
    if (_flr) _flr->brightness = std::max(0.f, _flr->brightness - brithnessSpeed * engine::Time::Delta * 30);
}
