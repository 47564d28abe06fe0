// Makes an object move by forces, with all colliders on it and below it. Each physics step
//
//     velocity = (velocity + (force ÷ mass + gravity) × Step) × (1 − clamp01(Drag × Step))
//
// and the same for turning; the game computes top speeds from this rule. A kinematic body is moved by code alone,
// through its place: it keeps the velocity that it was told, but does not follow it. Values that are not finite are
// refused.
//
// With `interpolate` its place shows the pose between the last two steps from the end of a frame's physics on, so that
// a steady speed looks steady at any frame rate. Network code and physics callbacks see the simulated pose.
#pragma once

#include "engine/core/Transform.h"
#include "engine/physics/Bullet.h"

namespace engine {

class Collider;
enum ForceKind { Continuous, Impulse }; // over the coming step, or all at once

class Body : public Switchable {
public:
    Body();
    ~Body() override;

    float Mass() const { return _mass; }
    void SetMass(float mass); // more than 0
    Vec3 Inertia() const;     // about its own axes; follows from the colliders until it is set
    void SetInertia(Vec3 inertia);
    float Drag() const { return _drag; }
    void SetDrag(float drag);
    float AngularDrag() const { return _angularDrag; }
    void SetAngularDrag(float drag);
    bool UseGravity() const { return _useGravity; } // 9.81 down
    void SetUseGravity(bool use) { _useGravity = use; }
    bool Kinematic() const { return _kinematic; }
    void SetKinematic(bool kinematic);

    Vec3 Velocity() const { return _velocity; }
    void SetVelocity(Vec3 velocity);
    Vec3 AngularVelocity() const { return _angularVelocity; } // radians a second, in the world
    void SetAngularVelocity(Vec3 velocity);

    void AddForce(Vec3 force, ForceKind kind = Continuous, Space space = World);
    void AddTorque(Vec3 torque, ForceKind kind = Continuous, Space space = World);
    // Stands there at once. A kinematic body that is moved through its place pushes what is in the way; this does not.
    void Teleport(Vec3 position, Quat rotation);
    void Teleport(Vec3 position);

    static constexpr float Gravity = 9.81f;

protected:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsWritten() override;

private:
    friend class Collider;
    friend class Contacts;
    friend class PhysicsWorld;

    struct Solid {
        Collider* collider;
        Vec3 position; // from the body's place, which its scale does not change
        Quat rotation;
    };
    void AddSolid(Collider& collider);
    void RemoveSolid(Collider& collider);
    void SolidChanged(Collider& collider);
    void SolidMoved(Collider& collider);
    Solid Locate(Collider& collider) const;
    void AdoptColliders();

    Vec3 Turned(Vec3 torque) const; // the change of angular velocity that it makes
    void ApplyForces(float step);
    void FollowPlace(); // code moved the object
    void MovePlace();   // the simulation did
    void RememberStep();
    void ShowBetweenSteps(float share);
    void ShowSimulated();
    void UpdateMass();
    void Enter(); // the simulation
    void Leave();

    float _mass = 1, _drag = 0, _angularDrag = 0.05f;
    Vec3 _inertia; // 0 on an axis: follows from the colliders
    bool _useGravity = true, _kinematic = false, _interpolate = false;

    Vec3 _velocity, _angularVelocity, _force, _torque;
    Vec3 _position; // of the place when simulation and place last agreed
    Quat _rotation;
    struct Pose {
        Vec3 position;
        Quat rotation;
        bool operator==(const Pose&) const = default;
    };
    void Show(const Pose& pose);
    Pose _earlierStep, _lastStep;
    bool _shownBetween = false;   // the place is not where the simulation has it
    mutable Vec3 _inertiaOfShape; // for a mass of 1; 0 when it has to be found anew
    Vec3 _velocityBefore;         // the simulation dealt with contacts
    std::vector<Solid> _solids;   // the parts of its shape
    bool _shapeStale = true;
    BulletPtr<btCompoundShape> _shape;
    BulletPtr<btRigidBody> _rigid;
};

} // namespace engine
