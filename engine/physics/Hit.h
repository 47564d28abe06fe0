// What a query found: where it struck which collider.
#pragma once

#include "base/Ref.h"
#include "base/Vec.h"

namespace engine {

class Collider;
class Object;

struct Hit {
    Ref<engine::Collider> collider;
    Vec3 point;
    Vec3 normal;        // of the surface, towards where the query came from
    float distance = 0; // that the ray, sphere or capsule went

    Ref<engine::Object> Object() const; // the collider's
    Ref<engine::Object> Root() const;   // the top of its hierarchy: the whole vessel
};

} // namespace engine
