// Looks into the world of colliders: what lies on a line, what a moving sphere would strike, what is inside a box. A
// transform that was moved a line before counts already.
//
//     if (auto hit = Physics::Line(eye, target, Layers::Of("Foreground"), Triggers::Ignore)) ...
//
// The test at the end is asked for each collider that would count; false leaves it out.
#pragma once

#include "engine/core/Layers.h"
#include "engine/physics/Collider.h"

namespace engine {

enum class Triggers { Hit, Ignore };
using ColliderTest = std::function<bool(Collider&)>;

class Physics {
public:
    static constexpr float Far = 1e5f;

    // The nearest hit. A ray that begins inside a box, sphere, capsule or body does not hit it.
    static std::optional<Hit> Ray(Vec3 from, Vec3 direction, float length = Far, LayerSet layers = Layers::Everything,
                                  Triggers triggers = Triggers::Hit, const ColliderTest& test = {});
    static std::optional<Hit> Line(Vec3 from, Vec3 to, LayerSet layers = Layers::Everything,
                                   Triggers triggers = Triggers::Hit, const ColliderTest& test = {});

    // Move a sphere, or a capsule around the line from a to b. What they overlap at the start is skipped.
    static std::optional<Hit> Sphere(Vec3 from, float radius, Vec3 direction, float length,
                                     LayerSet layers = Layers::Everything, Triggers triggers = Triggers::Hit,
                                     const ColliderTest& test = {});
    static std::optional<Hit> Capsule(Vec3 a, Vec3 b, float radius, Vec3 direction, float length,
                                      LayerSet layers = Layers::Everything, Triggers triggers = Triggers::Hit,
                                      const ColliderTest& test = {});

    // All overlapped colliders, in the order of their creation.
    static std::vector<Ref<Collider>> Box(Vec3 centre, Vec3 half, Quat rotation = {},
                                          LayerSet layers = Layers::Everything, Triggers triggers = Triggers::Hit,
                                          const ColliderTest& test = {});
};

} // namespace engine
