/*
 * Makes a Bullet sphere from radius and scale, and reports a new radius or centre through
 * ShapeChanged.
 */
#include "engine/physics/SphereCollider.h"

#include <btBulletCollisionCommon.h>

namespace engine {

void SphereCollider::SetRadius(float radius) {
    _radius = radius;
    ShapeChanged();
}
void SphereCollider::SetCentre(Vec3 centre) {
    _centre = centre;
    ShapeChanged();
}

BulletPtr<btCollisionShape> SphereCollider::MakeShape(Vec3 scale) const {
    // The sign is dropped: radius -0.5 at scale (1, 3, 2) gives 1.5.
    float radius = std::abs(_radius) * std::max({scale.x, scale.y, scale.z});
    // An infinite or undefined radius gives no shape.
    return std::isfinite(radius) ? BulletPtr<btCollisionShape>(new btSphereShape(radius)) : nullptr;
}

COMPONENT(SphereCollider, BASE(Collider), FIELD(_centre), FIELD(_radius))

} // namespace engine
