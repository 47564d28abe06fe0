// What a particle strikes on its way. Physics answers, once that folder is linked.
#pragma once

#include "engine/core/Layers.h"
#include "engine/core/Object.h"

#include <optional>

namespace engine {

struct ParticleContact {
    Vec3 point, normal;
    Ref<Object> object;
};
std::optional<ParticleContact> FindParticleContact(Vec3 from, Vec3 to, LayerSet layers);

} // namespace engine
