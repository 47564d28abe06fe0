/*
 * Names the object behind the other collider, looking up its body when asked.
 */
#include "engine/physics/Collision.h"

namespace engine {

Ref<engine::Object> Collision::Object() const {
    Ref<Body> body = collider->Body();
    return body ? &body->Owner() : &collider->Owner();
}

} // namespace engine
