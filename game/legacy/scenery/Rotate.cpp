/*
 * Adds up the angle in its own field, so rotations set elsewhere are overwritten.
 */
#include "game/legacy/scenery/Rotate.h"

#include "engine/core/Time.h"

COMPONENT(Rotate)

void Rotate::OnFrame() {
    angle.y += engine::Time::Delta * 100;
    Place().SetEuler(angle);
}
