// Base of the solid shapes and trigger volumes of the world. A collider belongs to the `Body` on its object or the
// nearest one above and moves with it; without one it is part of the scenery. Its shape follows the object's place and
// scale.
#pragma once

#include "engine/core/Transform.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Hit.h"

#include <optional>

namespace engine {

class Body;

class Collider : public Switchable {
public:
    Collider();
    ~Collider() override;

    bool IsTrigger() const { return _isTrigger; } // stops nothing, but tells what enters
    void SetIsTrigger(bool on);
    Ref<engine::Body> Body() const; // or none

    ::Bounds Bounds() const;        // in the world, as it lies now
    Vec3 Closest(Vec3 point) const; // the point itself when it lies inside
    std::optional<Hit> Ray(Vec3 from, Vec3 direction, float length = 1e5f) const; // against this one alone
    btCollisionObject& Solid() const { return *_solid; }                          // for code in this folder

protected:
    // Around `Centre`, with the scale worked in. None while there is nothing to make it of.
    virtual BulletPtr<btCollisionShape> MakeShape(Vec3 scale) const = 0;
    virtual Vec3 Centre() const { return {}; }         // of the shape, in units of the object
    virtual bool FollowsPlace() const { return true; } // with rotation and scale; terrain only stands somewhere
    void ShapeChanged();                               // call after writing what it is made of

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsWritten() override;

    bool _isTrigger = false;

private:
    friend class Body;
    friend class Contacts;
    friend class PhysicsWorld;

    bool ScaleChanged() const;
    bool Refresh() const;   // makes the shape follow the object; false without a shape
    bool IsCurrent() const; // the same, for one that may be in the simulation
    void Join();            // the body that it belongs to, or the scenery
    void Part();
    void Rejoin(); // it belongs elsewhere, or became a trigger
    void Remake(); // its shape
    void Follow(); // its object moved

    mutable BulletPtr<btCollisionShape> _shape;
    mutable BulletPtr<btCollisionObject> _solid; // where the shape lies; in the simulation when it is scenery
    mutable Vec3 _scale;
    mutable bool _shapeStale = true;
    engine::Body* _body = nullptr;
    bool _joinedAsTrigger = false;
    btDbvtNode* _node = nullptr; // while enabled: where queries find it
    int _movedAt = 0;            // the round of contacts before which it last moved
};

} // namespace engine
