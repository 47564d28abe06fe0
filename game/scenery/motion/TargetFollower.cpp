/*
 * Faces the target each frame, then steps towards it by at most the maximum velocity times the
 * frame's duration, without overshooting.
 */
#include "game/scenery/motion/TargetFollower.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"

COMPONENT(TargetFollower, FIELD(_target), FIELD(_maxVelocity))

void TargetFollower::OnFrame() {
    const Vec3 goal = _target->Position();
    Place().LookAt(goal);
    Place().SetPosition(engine::MoveTowards(Place().Position(), goal, _maxVelocity * engine::Time::Delta));
}
