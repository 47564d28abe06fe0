// On a torpedo's camera: the display shows the torpedo's picture while any of these is enabled.
#pragma once

#include "engine/core/Behaviour.h"

class TorpedoCam : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<engine::Camera> _cam;
    Colour _baseColor;
};
