// A box around `centre`, turned with its object.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class BoxCollider : public Collider {
public:
    Vec3 Size() const { return _size; }
    void SetSize(Vec3 size);
    Vec3 Centre() const override { return _centre; }
    void SetCentre(Vec3 centre);

protected:
    BulletPtr<btCollisionShape> MakeShape(Vec3 scale) const override;

    Vec3 _centre, _size{1, 1, 1};
};

} // namespace engine
