#include "engine/terrain/TerrainCollider.h"

#include "engine/terrain/Terrain.h"

#include <BulletCollision/CollisionShapes/btHeightfieldTerrainShape.h>

namespace engine {

// The library centres the field, and reads the heights where they lie: the terrain tells before they go.
BulletPtr<btCollisionShape> TerrainCollider::MakeShape(Vec3) const {
    Ref<Terrain> terrain = Find<Terrain>();
    if (!terrain) return nullptr;
    int r = terrain->Resolution();
    auto* field = new btHeightfieldTerrainShape(r, r, terrain->Heights().data(), 0.f, 1.f, 1, false);
    BulletPtr<btCollisionShape> shape(field);
    Vec3 size = terrain->Size();
    float cells = static_cast<float>(r - 1);
    field->setLocalScaling({size.x / cells, size.y, size.z / cells});
    field->setMargin(0.01f);
    field->buildAccelerator();
    return shape;
}

Vec3 TerrainCollider::Centre() const {
    Ref<Terrain> terrain = Find<Terrain>();
    return terrain ? terrain->Size() / 2 : Vec3();
}

COMPONENT(TerrainCollider, BASE(Collider))

} // namespace engine
