/*
 * Scales the step by the frame time, so the speed does not depend on the frame rate.
 */
#include "game/legacy/scenery/MoveForward.h"

#include "engine/core/Time.h"

COMPONENT(MoveForward, FIELD(_dir))

void MoveForward::OnFrame() { Place().Move(_dir * engine::Time::Delta); }
