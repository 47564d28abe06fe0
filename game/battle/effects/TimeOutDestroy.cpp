#include "game/battle/effects/TimeOutDestroy.h"

#include "engine/core/Time.h"
#include "engine/templates/Pool.h"

COMPONENT(TimeOutDestroy, FIELD(_pooling), FIELD(_delaytime))

void TimeOutDestroy::OnFrame() {
    _delayTimeReal -= engine::Time::Delta;
    if (_delayTimeReal > 0) return;
    if (_pooling) engine::Pool::Of("Particles").Return(&Owner());
    if (Owner().IsActive()) Owner().Destroy(); // also one that never came from the pool
}
