/*
 * Gives an object a rigid body in Bullet, but reckons velocity, drag and gravity itself.
 * ApplyForces turns the gathered forces into velocities for a step, and MovePlace takes the result
 * back into the place. _position and _rotation hold the pose last agreed on, by which FollowPlace
 * can tell that code moved the object. The colliders form one compound shape; when one comes, goes
 * or changes, the shape is stale until ApplyForces rebuilds it by Leave and Enter. With
 * interpolation, ShowSimulated undoes what ShowBetweenSteps showed.
 */
#include "engine/physics/Body.h"

#include "engine/maths/Maths.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

Body::Body() = default;
Body::~Body() = default;

// ---- properties

// What peers send may be broken; one such value would spread to everything that the body touches.
static bool IsSound(const Body& body, const char* what, Vec3 value) {
    if (value.IsFinite()) return true;
    Log::Warning("{}: {} is not finite and was refused", body.Owner().Path(), what);
    return false;
}
static bool IsSound(const Body& body, const char* what, float value) { return IsSound(body, what, Vec3(value)); }

void Body::SetMass(float mass) {
    if (!IsSound(*this, "the mass", mass)) return;
    if (mass <= 0) return Log::Warning("{}: a mass must be above 0", Owner().Path());
    _mass = mass;
    UpdateMass();
}
void Body::SetInertia(Vec3 inertia) {
    if (!IsSound(*this, "the inertia", inertia)) return;
    _inertia = inertia;
    UpdateMass();
}
// That of a box around the colliders, until it is set.
Vec3 Body::Inertia() const {
    // Zero means not found yet, so the lower limit below keeps a result from looking unset, and
    // Turned from dividing by 0. A box of 2 × 4 × 6 with mass 3 gets (16 + 36) / 12 × 3 = 13 about
    // x; without colliders, a cube of size 1 is taken.
    if (_inertiaOfShape == Vec3()) {
        btVector3 low(0, 0, 0), high(0, 0, 0), a, b;
        for (const Solid& solid : _solids) {
            solid.collider->_shape->getAabb(ToBullet(solid.position, solid.rotation), a, b);
            // The first box stands alone; joined with the zeros above, it would always take in the
            // body's origin.
            if (&solid != &_solids[0]) a.setMin(low), b.setMax(high);
            low = a, high = b;
        }
        Vec3 size = _solids.empty() ? Vec3(1) : FromBullet(high - low), square = size * size;
        _inertiaOfShape = Max(Vec3(square.y + square.z, square.x + square.z, square.x + square.y) / 12, Vec3(1e-6f));
    }
    Vec3 found = _inertiaOfShape * _mass;
    return {_inertia.x > 0 ? _inertia.x : found.x, _inertia.y > 0 ? _inertia.y : found.y,
            _inertia.z > 0 ? _inertia.z : found.z};
}
void Body::UpdateMass() {
    if (!_rigid || _kinematic) return;
    _rigid->setMassProps(_mass, ToBullet(Inertia()));
    _rigid->updateInertiaTensor();
}
void Body::SetDrag(float drag) {
    if (IsSound(*this, "the drag", drag)) _drag = drag;
}
void Body::SetAngularDrag(float drag) {
    if (IsSound(*this, "the angular drag", drag)) _angularDrag = drag;
}
void Body::SetKinematic(bool kinematic) {
    if (_kinematic == kinematic) return;
    _kinematic = kinematic;
    if (!_rigid) return;
    // Bullet sorts a body by its flags when it is added, so it has to leave and enter again.
    Leave();
    Enter();
}
void Body::SetVelocity(Vec3 velocity) {
    if (IsSound(*this, "the velocity", velocity)) _velocity = velocity;
}
void Body::SetAngularVelocity(Vec3 velocity) {
    if (IsSound(*this, "the angular velocity", velocity)) _angularVelocity = velocity;
}

// ---- forces

void Body::AddForce(Vec3 force, ForceKind kind, Space space) {
    if (!IsSound(*this, "a force", force) || _kinematic) return;
    if (space == Local) force = Place().DirectionToWorld(force);
    // On a mass of 2 an impulse of 6 adds 3 to the velocity at once; a continuous force of 6 waits
    // for ApplyForces and adds 0.06 in a step of 0.02.
    if (kind == Continuous)
        _force += force;
    else
        _velocity += force / _mass;
}

void Body::AddTorque(Vec3 torque, ForceKind kind, Space space) {
    if (!IsSound(*this, "a torque", torque) || _kinematic) return;
    if (space == Local) torque = Place().DirectionToWorld(torque);
    if (kind == Continuous)
        _torque += torque;
    else
        _angularVelocity += Turned(torque);
}

// Inertia is about the body's own axes, so the torque is divided there and turned back. On a body
// turned by 90° about y, a torque about world x is divided by the inertia of local z.
Vec3 Body::Turned(Vec3 torque) const { return Place().DirectionToWorld(Place().DirectionToLocal(torque) / Inertia()); }

void Body::ApplyForces(float step) {
    if (_shapeStale) {
        Leave();
        Enter();
    }
    if (!_kinematic) {
        Vec3 gravity(0, _useGravity ? -Gravity : 0, 0);
        // From rest, with drag 0.5 and a step of 0.02: (0 − 9.81 × 0.02) × (1 − 0.01) ≈ −0.194.
        // The clamp lets a strong drag stop the body, where a factor below 0 would throw it back.
        _velocity = (_velocity + (_force / _mass + gravity) * step) * (1 - Clamp01(_drag * step));
        _angularVelocity = (_angularVelocity + Turned(_torque) * step) * (1 - Clamp01(_angularDrag * step));
        _rigid->setLinearVelocity(ToBullet(_velocity));
        _rigid->setAngularVelocity(ToBullet(_angularVelocity));
    }
    _velocityBefore = _velocity;
    _force = _torque = {};
}

// ---- simulation and place

void Body::FollowPlace() {
    Vec3 position = Place().Position();
    Quat rotation = Place().Rotation();
    if (!_rigid || (position == _position && rotation == _rotation)) return;
    if (!IsSound(*this, "the position", position) || !rotation.IsFinite()) {
        if (!Place().Parent()) Place().SetPositionAndRotation(_position, _rotation);
        return;
    }
    _position = position;
    _rotation = rotation;
    _shownBetween = false;
    btTransform place = ToBullet(position, rotation);
    // The library derives the push of a kinematic body from where it stood at the last step.
    if (_kinematic)
        _rigid->setWorldTransform(place);
    else
        _rigid->setCenterOfMassTransform(place);
}

void Body::MovePlace() {
    if (_kinematic) return;
    const btTransform& place = _rigid->getWorldTransform();
    Vec3 position = FromBullet(place.getOrigin());
    Quat rotation = FromBullet(place.getRotation());
    _velocity = FromBullet(_rigid->getLinearVelocity());
    _angularVelocity = FromBullet(_rigid->getAngularVelocity());
    Show({position, rotation});
}

void Body::Show(const Pose& pose) {
    if (pose == Pose{_position, _rotation}) return;
    Place().SetPositionAndRotation(pose.position, pose.rotation);
    // Read back, as the place may round on the way through its parents; FollowPlace compares
    // exactly and would take the difference for a move by code.
    _position = Place().Position();
    _rotation = Place().Rotation();
}

void Body::RememberStep() { _earlierStep = std::exchange(_lastStep, {_position, _rotation}); }

// Needs ShowSimulated before each further call: a pose still shown between steps would pass for a
// move by code. Between 2 and 2.4 a share of 0.25 shows 2.1; the blend moves only the place, not
// the rigid body.
void Body::ShowBetweenSteps(float share) {
    if (!_interpolate) return;
    FollowPlace();
    if (Pose now{_position, _rotation}; now != _lastStep) _earlierStep = _lastStep = now; // code moved it since
    if (_earlierStep == _lastStep) return;
    Show({Lerp(_earlierStep.position, _lastStep.position, share),
          Slerp(_earlierStep.rotation, _lastStep.rotation, share)});
    _shownBetween = true;
}

void Body::ShowSimulated() {
    if (!_interpolate) return;
    FollowPlace();
    // If code moved the object, FollowPlace has cleared the flag, and both poses start from the
    // new place instead of being blended across the jump.
    if (std::exchange(_shownBetween, false))
        Show(_lastStep);
    else
        _earlierStep = {_position, _rotation};
    _lastStep = {_position, _rotation};
}

void Body::Teleport(Vec3 position, Quat rotation) {
    if (!IsSound(*this, "the position", position) || !rotation.IsFinite()) return;
    Place().SetPositionAndRotation(position, rotation.Normalized());
    FollowPlace();
    _earlierStep = _lastStep = {_position, _rotation};
    // Bullet takes a kinematic body's speed from its distance to this transform; made equal, the
    // jump pushes nothing.
    if (_rigid) _rigid->setInterpolationWorldTransform(_rigid->getWorldTransform());
}
void Body::Teleport(Vec3 position) { Teleport(position, Place().Rotation()); }

// ---- the shape

void Body::AddSolid(Collider& collider) {
    _solids.push_back(Locate(collider));
    _inertiaOfShape = {};
    _shapeStale = true;
}
void Body::RemoveSolid(Collider& collider) {
    if (!std::erase_if(_solids, [&](const Solid& solid) { return solid.collider == &collider; })) return;
    _inertiaOfShape = {};
    _shapeStale = true;
}
void Body::SolidChanged(Collider& collider) {
    _inertiaOfShape = {};
    _shapeStale = true; // first: the old shape is gone already
    SolidMoved(collider);
}
void Body::SolidMoved(Collider& collider) {
    auto solid = std::find_if(_solids.begin(), _solids.end(), [&](const Solid& s) { return s.collider == &collider; });
    if (solid == _solids.end()) return;
    Solid now = Locate(collider);
    if (solid->position == now.position && solid->rotation == now.rotation) return;
    *solid = now;
    // Solids and child shapes share their index only while the shape is not stale; otherwise Enter
    // places them all anew.
    if (!_shapeStale)
        _shape->updateChildTransform(static_cast<int>(solid - _solids.begin()), ToBullet(now.position, now.rotation));
}

// Only from local values, so that a part which rests on a moving body is found at the same place each time.
Body::Solid Body::Locate(Collider& collider) const {
    Solid solid{&collider, collider.Centre(), {}};
    const Transform* place = &collider.Place();
    for (; place && place != &Place(); place = place->Parent()) {
        // Each level applies its scale, rotation and position. A centre at 0.5 on a child at 1
        // with scale 2 gives 1 + 2 × 0.5 = 2.
        solid.position = place->LocalPosition() + place->LocalRotation() * (place->LocalScale() * solid.position);
        solid.rotation = place->LocalRotation() * solid.rotation;
    }
    // Goes on with the body's own place: its scale and those above stretch the offset without
    // turning it. A scale of 3 makes 6 of 2.
    for (; place; place = place->Parent()) solid.position = solid.position * place->LocalScale();
    return solid;
}

// The library remembers contacts by shape, so that a body with another one must leave and enter again.
void Body::Enter() {
    _shapeStale = false;
    // `before` keeps the old shape alive until the rigid body has got the new one below.
    BulletPtr<btCompoundShape> before = std::exchange(_shape, BulletPtr<btCompoundShape>(new btCompoundShape));
    for (const Solid& solid : _solids)
        _shape->addChildShape(ToBullet(solid.position, solid.rotation), solid.collider->_shape.get());
    if (!_rigid) {
        _rigid.reset(new btRigidBody(btRigidBody::btRigidBodyConstructionInfo(_mass, nullptr, _shape.get())));
        _rigid->setUserPointer(this);
        _rigid->setFriction(0.6f);
        _rigid->setFlags(BT_DISABLE_WORLD_GRAVITY); // and no gyroscopic forces
        // Bullet lets slow bodies fall asleep, and setting a velocity does not wake them.
        _rigid->setActivationState(DISABLE_DEACTIVATION);
        _position = Place().Position();
        _rotation = Place().Rotation();
        _earlierStep = _lastStep = {_position, _rotation};
        _shownBetween = false;
        _rigid->setCenterOfMassTransform(ToBullet(_position, _rotation));
        _rigid->setInterpolationWorldTransform(_rigid->getWorldTransform());
    }
    _rigid->setCollisionShape(_shape.get());
    if (_kinematic) _rigid->setMassProps(0, {0, 0, 0});
    // After setMassProps, which marks a body without mass as static; this puts the right flag in
    // its place before addRigidBody reads it.
    _rigid->setCollisionFlags(_kinematic ? btCollisionObject::CF_KINEMATIC_OBJECT : 0);
    UpdateMass();
    PhysicsWorld::Get().simulation.addRigidBody(_rigid.get());
}

void Body::Leave() { PhysicsWorld::Get().simulation.removeRigidBody(_rigid.get()); }

// ---- life

void Body::OnCreated() {
    Place().Watch(Watcher::Physics);
    PhysicsWorld::Get().bodyOfPlace[&Place()] = this;
    AdoptColliders();
}
void Body::OnDestroyed() {
    PhysicsWorld::Get().bodyOfPlace.erase(&Place());
    AdoptColliders();
}
// Those that were there before the body came, or are left when it went.
void Body::AdoptColliders() {
    Owner().Each<Collider>(Down, AlsoInactive, [](Collider& collider) {
        if (collider._node) collider.Rejoin();
    });
}

void Body::OnEnabled() {
    PhysicsWorld::Get().bodies.push_back(this);
    Enter();
}
void Body::OnDisabled() {
    std::erase(PhysicsWorld::Get().bodies, this);
    Leave();
    // The next Enter builds a new one at the pose that the place has then; _velocity stays in the
    // body.
    _rigid.reset();
    PhysicsWorld::Get().contacts.Forget(*this);
}
void Body::OnFieldsWritten() {
    UpdateMass();
    // Written fields pass by the setters. A stale shape makes the next ApplyForces leave and
    // enter, which also takes over a changed _kinematic.
    _shapeStale = true;
}

COMPONENT(Body, FIELD(_mass), FIELD(_inertia), FIELD(_drag), FIELD(_angularDrag), FIELD(_useGravity), FIELD(_kinematic),
          FIELD(_interpolate))

} // namespace engine
