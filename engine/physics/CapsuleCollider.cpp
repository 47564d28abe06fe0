/*
 * Makes a capsule from a radius, a full height and an axis. The setters store and mark the shape
 * stale.
 */
#include "engine/physics/CapsuleCollider.h"

#include <btBulletCollisionCommon.h>

namespace engine {

void CapsuleCollider::SetRadius(float radius) {
    _radius = radius;
    ShapeChanged();
}
void CapsuleCollider::SetHeight(float height) {
    _height = height;
    ShapeChanged();
}
void CapsuleCollider::SetAxis(ColliderAxis axis) {
    _axis = axis;
    ShapeChanged();
}
void CapsuleCollider::SetCentre(Vec3 centre) {
    _centre = centre;
    ShapeChanged();
}

BulletPtr<btCollisionShape> CapsuleCollider::MakeShape(Vec3 scale) const {
    int axis = static_cast<int>(_axis);
    // A capsule stays round, so the larger scale across the axis counts. For Y these are the
    // scales of Z and X.
    float radius = std::abs(_radius) * std::max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
    // Bullet wants the length without the round ends: height 2 and radius 0.5 give 1. A height
    // below twice the radius gives 0, a sphere.
    float straight = std::max(0.f, std::abs(_height) * scale[axis] - 2 * radius);
    if (!std::isfinite(radius + straight)) return nullptr;
    switch (_axis) {
    case ColliderAxis::X: return BulletPtr<btCollisionShape>(new btCapsuleShapeX(radius, straight));
    case ColliderAxis::Y: return BulletPtr<btCollisionShape>(new btCapsuleShape(radius, straight));
    default: return BulletPtr<btCollisionShape>(new btCapsuleShapeZ(radius, straight));
    }
}

COMPONENT(CapsuleCollider, BASE(Collider), FIELD(_centre), FIELD(_radius), FIELD(_height), FIELD(_axis))

} // namespace engine
