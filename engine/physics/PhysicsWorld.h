// Inside of physics: the tree in which queries find colliders, and the library's simulation of bodies. One exists while
// the application runs. Forces, drag and gravity are ours, so that top speeds follow the written rule; the library is
// handed velocities and gives back what contacts made of them.
#pragma once

#include "engine/physics/Contacts.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>
#include <btBulletDynamicsCommon.h>
#include <unordered_map>

namespace engine {

class Body;
class Collider;

inline btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(Quat q) { return {q.x, q.y, q.z, q.w}; }
inline btTransform ToBullet(Vec3 position, Quat rotation) {
    return btTransform(ToBullet(rotation.Normalized()), ToBullet(position));
}
inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quat FromBullet(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }

class PhysicsWorld {
public:
    static PhysicsWorld& Get(); // throws when the application is not running
    static bool IsOpen();
    PhysicsWorld();

    void Sync(); // takes over what moved since the last time
    void Step();
    void ShowSimulated();    // before a frame's network messages and physics
    void ShowBetweenSteps(); // after them

    Body* BodyAt(const Transform& place) const; // there or above; or none
    static bool Overlap(const btCollisionObject& a, const btCollisionObject& b);
    // The least distance between two shapes, up to `most`; 0 and below where they overlap. `nearest` is the point on b.
    float DistanceBetween(btCollisionObject& a, btCollisionObject& b, float most = 0, Vec3* nearest = nullptr);

    static btDbvtVolume VolumeOf(const btCollisionObject& object);

    btDbvt tree; // of Collider*

private:
    friend class Candidates;
    btAlignedObjectArray<const btDbvtNode*> _stack;
    std::vector<Collider*> _spare;
    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;

public:
    btDiscreteDynamicsWorld simulation{&_dispatcher, &_broadphase, &_solver, &_configuration};
    std::vector<Body*> bodies; // enabled ones
    std::unordered_map<const Transform*, Body*> bodyOfPlace;
    std::vector<Ref<Collider>> changed; // their shapes have to be made anew
    Contacts contacts;
};

// The colliders whose boxes overlap another box, or one that moves. Lists keep their memory from one query to the next.
class Candidates : btDbvt::ICollide {
public:
    Candidates(PhysicsWorld& world, const btCollisionObject& object);
    Candidates(PhysicsWorld& world, Vec3 from, Vec3 direction, float length, Vec3 half);
    ~Candidates() override { _world._spare = std::move(_list); }
    auto begin() const { return _list.begin(); }
    auto end() const { return _list.end(); }

private:
    void Process(const btDbvtNode* leaf) override { _list.push_back(static_cast<Collider*>(leaf->data)); }
    PhysicsWorld& _world;
    std::vector<Collider*> _list;
};

} // namespace engine
