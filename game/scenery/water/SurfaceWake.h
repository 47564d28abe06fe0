// The mark that a boat leaves on the surface when it runs close below it: keeps its object at sea level above the
// parent, and lets the particle systems below it give off rings and foam while the parent is shallow enough.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/ParticleSystem.h"

class SurfaceWake : public engine::Behaviour {
protected:
    void OnEnabled() override { _marking = false; }
    void OnLateFrame() override;

private:
    Ref<engine::ParticleSystem> _marks;
    float _depth = 60;
    bool _marking = false;
};
