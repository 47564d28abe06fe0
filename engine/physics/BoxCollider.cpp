/*
 * Turns a centre and a size into a box shape. The setters only store their value and mark the
 * shape stale, and the base class calls MakeShape when it next refreshes.
 */
#include "engine/physics/BoxCollider.h"

#include <btBulletCollisionCommon.h>

namespace engine {

void BoxCollider::SetSize(Vec3 size) {
    _size = size;
    ShapeChanged();
}
void BoxCollider::SetCentre(Vec3 centre) {
    _centre = centre;
    ShapeChanged();
}

BulletPtr<btCollisionShape> BoxCollider::MakeShape(Vec3 scale) const {
    // Bullet takes half extents: size 2 at scale 3 gives 3.
    Vec3 half = _size * scale / 2;
    if (!half.IsFinite()) return nullptr;
    BulletPtr<btCollisionShape> box(new btBoxShape({std::abs(half.x), std::abs(half.y), std::abs(half.z)}));
    box->setMargin(std::min(0.01f, box->getMargin())); // sweeps round the edges off by this much
    return box;
}

COMPONENT(BoxCollider, BASE(Collider), FIELD(_centre), FIELD(_size))

} // namespace engine
