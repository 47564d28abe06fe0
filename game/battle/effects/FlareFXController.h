// Leads the brightness of the lens flare on its object along a curve, each time it is switched on.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/maths/Curve.h"

namespace engine {
class LensFlare;
}

class FlareFXController : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnEnabled() override { _currTime = 0; }
    void OnFrame() override;

private:
    engine::Curve _brightnessCurve; // over 0 to 1
    float _maxBright = 1, _time = 1;
    Ref<engine::LensFlare> _flare;
    float _currTime = 0;
};
