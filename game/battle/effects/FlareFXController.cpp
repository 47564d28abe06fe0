/*
 * Adds up time since enabling, reads the curve at that share of the duration and scales it; the
 * end value then holds.
 */
#include "game/battle/effects/FlareFXController.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/LensFlare.h"

COMPONENT(FlareFXController, FIELD(_brightnessCurve), FIELD(_maxBright), FIELD(_time))

void FlareFXController::OnCreated() { _flare = Find<engine::LensFlare>(); }

void FlareFXController::OnFrame() {
    // Avoids dividing by zero and leaves the flare's brightness alone.
    if (_time <= 0) return;
    _currTime += engine::Time::Delta;
    _flare->brightness = _maxBright * _brightnessCurve(engine::Clamp01(_currTime / _time));
}
