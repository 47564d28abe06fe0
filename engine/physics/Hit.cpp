/*
 * Goes from the struck collider, which must be set, to its object or the topmost one.
 */
#include "engine/physics/Hit.h"

#include "engine/physics/Collider.h"

namespace engine {

Ref<engine::Object> Hit::Object() const { return &collider->Owner(); }
Ref<engine::Object> Hit::Root() const { return &collider->Place().Root().Owner(); }

} // namespace engine
