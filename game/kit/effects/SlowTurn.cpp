/*
 * Starts one endless turn at an even pace, in real time; 360 degrees in 48 seconds are 7.5 a
 * second.
 */
#include "game/kit/effects/SlowTurn.h"

#include "engine/motion/Tween.h"

COMPONENT(SlowTurn, FIELD(_seconds))

void SlowTurn::OnCreated() {
    engine::Tween::Turn(this, {0, 0, -360}, _seconds).Ease(engine::Ease::Linear).Loop().RealTime();
}
