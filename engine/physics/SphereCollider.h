// A sphere around `centre`. An uneven scale counts with its largest part.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class SphereCollider : public Collider {
public:
    float Radius() const { return _radius; }
    void SetRadius(float radius);
    Vec3 Centre() const override { return _centre; }
    void SetCentre(Vec3 centre);

protected:
    BulletPtr<btCollisionShape> MakeShape(Vec3 scale) const override;

    Vec3 _centre;
    float _radius = 0.5f;
};

} // namespace engine
