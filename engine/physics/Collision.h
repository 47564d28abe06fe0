// How a body touches something solid: handed to OnCollisionEnter and OnCollisionStay. After an exit only `collider` and
// `own` mean something.
#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

namespace engine {

struct Collision {
    Ref<Collider> collider; // the other one's
    Ref<Collider> own;
    Vec3 point;
    Vec3 normal;           // away from the other one
    Vec3 relativeVelocity; // of the other one, as seen from here, before they met

    Ref<engine::Object> Object() const; // of the other one's body, or of its collider when it has none
};

} // namespace engine
