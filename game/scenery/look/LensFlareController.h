// Lets the camera on its object show lens flares from graphics level 1 on.
#pragma once

#include "engine/render/LensFlare.h"

class LensFlareController : public engine::Behaviour {
public:
    static bool LensFlaresEnabled();
    void ApplySettings() { _FlareLayer->SetEnabled(LensFlaresEnabled()); }

protected:
    void OnStarted() override;

private:
    Ref<engine::FlareLayer> _FlareLayer;
};
