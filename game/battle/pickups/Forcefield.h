// Lights a shield's surface up where it was hit, and lets the light fade.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Renderer;
}

class Forcefield : public engine::Behaviour {
public:
    void OnHit(Vec3 worldPoint) { UpdateMask(worldPoint); }
    void UpdateMask(Vec3 worldPoint);
    void FadeMask();
    void OnMouseHit(); // to try the look: a click on the shield counts as a hit

protected:
    void OnStarted() override { UpdateMask({}); }
    void OnFrame() override { FadeMask(); }

private:
    Ref<engine::Renderer> forceField;
    float decayTime = 2;          // a rate
    float DefaultMaskFade = 0.5f; // the strength at rest
};
