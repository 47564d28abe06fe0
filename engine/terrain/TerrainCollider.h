// Makes the `Terrain` on the same object solid, and follows its heights.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class TerrainCollider : public Collider {
public:
    void HeightsChanged() { ShapeChanged(); }

protected:
    BulletPtr<btCollisionShape> MakeShape(Vec3 scale) const override;
    Vec3 Centre() const override;
    bool FollowsPlace() const override { return false; }
};

} // namespace engine
