/*
 * Runs a routine that derives the elapsed time and its share of Duration from the game clock each
 * frame.
 */
#include "game/battle/subsystems/SubsystemDuration.h"

#include "engine/core/Time.h"

COMPONENT(SubsystemDuration, FIELD(Duration, "duration"))

void SubsystemDuration::StartDuration() {
    // Two routines would otherwise write the same figures.
    _counting.Stop();
    _counting = StartRoutine(Count());
}

engine::Routine SubsystemDuration::Count() {
    float start = engine::Time::Game;
    // A Duration of 0 never enters the loop, so the division is not reached.
    for (_elapsedTime = 0; _elapsedTime < Duration; _elapsedTime = engine::Time::Game - start) {
        _durationProcent = _elapsedTime / Duration;
        co_await engine::NextFrame();
    }
    _elapsedTime = _durationProcent = 0;
}
