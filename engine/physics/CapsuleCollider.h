// A cylinder with round ends along one axis of the object: the usual hull of a boat is one along z.
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

ENUM_HERE(ColliderAxis, X, Y, Z)

class CapsuleCollider : public Collider {
public:
    float Radius() const { return _radius; }
    void SetRadius(float radius);
    float Height() const { return _height; } // with its round ends
    void SetHeight(float height);
    ColliderAxis Axis() const { return _axis; }
    void SetAxis(ColliderAxis axis);
    Vec3 Centre() const override { return _centre; }
    void SetCentre(Vec3 centre);

protected:
    BulletPtr<btCollisionShape> MakeShape(Vec3 scale) const override;

    Vec3 _centre;
    float _radius = 0.5f, _height = 2;
    ColliderAxis _axis = ColliderAxis::Y;
};

} // namespace engine
