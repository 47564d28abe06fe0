// The wake of something that floats: keeps the trail on its object flat on the surface, while the parent's first child
// is in sight. Once the parent dives, it is over for good.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/TrailRenderer.h"

class TEMPWaterTrail : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<engine::TrailRenderer> _trail;
    Ref<engine::Renderer> _reference;
};
