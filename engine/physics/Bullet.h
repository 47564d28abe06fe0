// Holders for objects of the physics library, so that headers need none of its own.
#pragma once

#include <memory>

class btCollisionObject;
class btCollisionShape;
class btCompoundShape;
class btRigidBody;
struct btDbvtNode;

namespace engine {

struct BulletDelete {
    void operator()(btCollisionShape* shape) const;
    void operator()(btCompoundShape* shape) const;
    void operator()(btCollisionObject* object) const;
    void operator()(btRigidBody* body) const;
};
template <class T> using BulletPtr = std::unique_ptr<T, BulletDelete>;

} // namespace engine
