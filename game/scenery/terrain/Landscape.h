// What the components that shape a level's ground share. Points are world x and z. Everything here is equal on all
// machines to the bit, since every player of a room builds the same level.
#pragma once

#include "engine/maths/Maths.h"
#include "engine/maths/Noise.h"
#include "engine/terrain/Terrain.h"

namespace landscape {

// 0 at `from`, 1 at `to`, smooth between them.
inline float Ramp(float from, float to, float at) {
    return engine::SmoothStep(0, 1, engine::InverseLerp(from, to, at));
}

// Noise around 0 whose hills are about `size` across.
inline float Swell(Vec2 p, float size, float seed) {
    return engine::Noise(p.x / size + seed * 7.31f, p.y / size + seed * 3.17f) - 0.5f;
}

inline Vec3 GroundAt(const engine::Terrain& terrain, Vec2 p) {
    return {p.x, terrain.Position().y + terrain.HeightAt(Vec3(p.x, 0, p.y)), p.y};
}

inline Vec3 NormalAt(const engine::Terrain& terrain, Vec2 p) {
    Vec3 corner = terrain.Position(), size = terrain.Size();
    return terrain.NormalAt((p.x - corner.x) / size.x, (p.y - corner.z) / size.z);
}

} // namespace landscape
