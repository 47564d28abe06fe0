// Fades the light on its object, anew each time that the effect is taken from its pool.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Light;
}

class FxController : public engine::Behaviour {
public:
    float FadeSpeed = 1; // intensity a second

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    Ref<engine::Light> _currLight;
    float _fullIntensity = 0;
};
