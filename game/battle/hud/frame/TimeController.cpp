/*
 * Adds an ordinary tick to each second, except where a critical sound is set and takes its place.
 */
#include "game/battle/hud/frame/TimeController.h"

#include "engine/sound/SoundClip.h"

COMPONENT(TimeController, BASE(SecondsTimer), FIELD(TickSound), FIELD(TimeExpiredSound))

void TimeController::OnTicked(bool critical) {
    if (!critical || !CriticalTickSound) Play(TickSound);
}
