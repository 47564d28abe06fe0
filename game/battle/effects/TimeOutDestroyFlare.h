// Dims the lens flare on its object, and destroys the object after its time.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class LensFlare;
}

class TimeOutDestroyFlare : public engine::Behaviour {
public:
    bool flare = true;
    float brithnessSpeed = 0.01f; // in a thirtieth of a second

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    float _delaytime = 0;
    Ref<engine::LensFlare> _flr;
};
