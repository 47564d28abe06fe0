// Makes the particles on its object rise from the hull of the vessel above it, a second after it was switched on.
#pragma once

#include "engine/core/Behaviour.h"

class ParticleSystemSkinnedMeshRendererSetter : public engine::Behaviour {
protected:
    void OnEnabled() override { StartRoutine(TakeShape()); }

private:
    engine::Routine TakeShape();
};
