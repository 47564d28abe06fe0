// Ties the slider on its object to the master volume or to some of the mixer's buses: the template connects the
// slider's change to one of the two handlers. Values are the mixer's factors.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Slider;
}

class VolumeController : public engine::Behaviour {
public:
    void MasterVolume(float value);
    void BusVolume(float value);

protected:
    void OnCreated() override;

private:
    std::vector<String> _busName;
    Ref<engine::Slider> _slider;
};
