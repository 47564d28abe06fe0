/*
 * Steps the rigid bodies and offers the overlap and distance tests that queries need. Step carries
 * moved transforms and changed shapes into the colliders, lets the bodies apply forces, has Bullet
 * simulate, writes places back, then syncs again before contacts are found and told. Frame hooks
 * drive this, and two more calls show bodies at or between steps. Candidates narrows a query to
 * colliders whose bounding boxes could matter; finer tests come after it.
 */
#include "engine/physics/PhysicsWorld.h"

#include "engine/core/Frame.h"
#include "engine/core/Layers.h"
#include "engine/core/Time.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

namespace engine {

void BulletDelete::operator()(btCollisionShape* shape) const { delete shape; }
void BulletDelete::operator()(btCompoundShape* shape) const { delete shape; }
void BulletDelete::operator()(btCollisionObject* object) const { delete object; }
void BulletDelete::operator()(btRigidBody* body) const { delete body; }

namespace {

std::unique_ptr<PhysicsWorld> openWorld;

// Asked for each pair of solid shapes that come close.
bool LayersOfShapesCollide(const btCollisionShape* a, const btCollisionShape* b) {
    // A shape without a collider in its user pointer counts as layer 0.
    auto layer = [](const btCollisionShape* shape) {
        auto* collider = static_cast<const Collider*>(shape->getUserPointer());
        return collider ? collider->Owner().Layer() : 0;
    };
    return Layers::Collide(layer(a), layer(b));
}

// Keeps the deepest or closest of the points Bullet reports: distances 0.3, -0.1 and 0.2 leave
// -0.1. Bullet may hand over the pair in either order, so the point is taken from the side that
// belongs to `to`.
struct LeastDistance : btCollisionWorld::ContactResultCallback {
    const btCollisionObject* to;
    float distance;
    btVector3 nearest{0, 0, 0};
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int,
                             const btCollisionObjectWrapper*, int, int) override {
        if (point.getDistance() < distance) {
            distance = point.getDistance();
            nearest = a->getCollisionObject() == to ? point.getPositionWorldOnA() : point.getPositionWorldOnB();
        }
        return 0;
    }
};

const AppPart physicsPart(
    "physics", [] { openWorld = std::make_unique<PhysicsWorld>(); }, [] { openWorld.reset(); });
const Frame::Hook simulatePhysics(Step::Simulate, [] { PhysicsWorld::Get().Step(); });
const Frame::Hook showSimulated(Step::Input, [] { PhysicsWorld::Get().ShowSimulated(); });
const Frame::Hook showBetweenSteps(
    Step::Pointers, [] { PhysicsWorld::Get().ShowBetweenSteps(); }, -100);

} // namespace

PhysicsWorld& PhysicsWorld::Get() {
    if (!openWorld) throw Error("physics needs a running application");
    return *openWorld;
}
bool PhysicsWorld::IsOpen() { return openWorld != nullptr; }

PhysicsWorld::PhysicsWorld() {
    // These two are globals of Bullet, not settings of one world. They filter child pairs where a
    // compound shape meets another.
    gCompoundChildShapePairCallback = gCompoundCompoundChildShapePairCallback = &LayersOfShapesCollide;
    // Bullet's own default would pull bodies down in addition to the forces they apply themselves.
    simulation.setGravity({0, 0, 0});
    simulation.setForceUpdateAllAabbs(false);
    // Sorts the pairs, so that results do not hang on the order in which they were found.
    simulation.getDispatchInfo().m_deterministicOverlappingPairs = true;
}

void PhysicsWorld::Sync() {
    // Inactive bodies and colliders follow too, and at one transform the bodies go before the
    // colliders.
    Transform::EachMoved(Watcher::Physics, [](Transform& place) {
        place.Owner().Each<Body>(Own, AlsoInactive, [](Body& body) { body.FollowPlace(); });
        place.Owner().Each<Collider>(Own, AlsoInactive, [](Collider& collider) { collider.Follow(); });
    });
    // A collider may be gone since it was listed; its reference then tests false.
    for (const Ref<Collider>& collider : changed)
        if (collider) collider->Remake();
    changed.clear();
}

void PhysicsWorld::Step() {
    Sync();
    for (Body* body : bodies) body->ApplyForces(Time::Step);
    // With 0 substeps Bullet takes the whole time as one step and keeps no remainder of its own;
    // the frame decides how often a step comes.
    simulation.stepSimulation(Time::Step, 0);
    for (Body* body : bodies) body->MovePlace();
    // A loop of its own, so that all bodies have moved before the first one remembers.
    for (Body* body : bodies) body->RememberStep();
    // MovePlace has moved transforms, and the contacts below need the colliders where they are
    // now.
    Sync();
    contacts.Find(*this);
    contacts.TellAll();
}

void PhysicsWorld::ShowSimulated() {
    for (Body* body : bodies) body->ShowSimulated();
}
void PhysicsWorld::ShowBetweenSteps() {
    for (Body* body : bodies) body->ShowBetweenSteps(Frame::StepShare());
}

btDbvtVolume PhysicsWorld::VolumeOf(const btCollisionObject& object) {
    btVector3 low, high;
    object.getCollisionShape()->getAabb(object.getWorldTransform(), low, high);
    return btDbvtVolume::FromMM(low, high);
}

// Climbs from the place to the root, so the nearest body wins over one further up. With no bodies
// at all the climb is spared.
Body* PhysicsWorld::BodyAt(const Transform& place) const {
    if (!bodyOfPlace.empty())
        for (const Transform* at = &place; at; at = at->Parent())
            if (auto found = bodyOfPlace.find(at); found != bodyOfPlace.end()) return found->second;
    return nullptr;
}

// How deep solids overlap is ten times as dear to find as whether they do.
static bool SolidsOverlap(const btConvexShape& a, const btTransform& placeA, const btConvexShape& b,
                          const btTransform& placeB) {
    btGjkEpaSolver2::sResults cores; // without the margins around them
    // Distance gives false when the cores themselves meet, which counts as overlap. Otherwise the
    // gap between them is held against both margins. A sphere's core is its centre and its margin
    // the radius: radii 1 and 0.5 overlap at 1.4 apart, not at 1.6.
    return !btGjkEpaSolver2::Distance(&a, placeA, &b, placeB, placeB.getOrigin() - placeA.getOrigin(), cores) ||
           cores.distance <= a.getMargin() + b.getMargin();
}

bool PhysicsWorld::Overlap(const btCollisionObject& a, const btCollisionObject& b) {
    const btCollisionShape *shapeA = a.getCollisionShape(), *shapeB = b.getCollisionShape();
    // Puts the convex shape first. The swap happens only when b is convex, so it cannot go round
    // in circles.
    if (!shapeA->isConvex()) return shapeB->isConvex() && Overlap(b, a); // surfaces never fill each other
    const auto& solid = *static_cast<const btConvexShape*>(shapeA);
    if (shapeB->isConvex())
        return SolidsOverlap(solid, a.getWorldTransform(), *static_cast<const btConvexShape*>(shapeB),
                             b.getWorldTransform());

    struct AnyTriangle : btTriangleCallback {
        const btConvexShape& solid;
        btTransform place; // of the solid, among the triangles
        bool found = false;
        AnyTriangle(const btConvexShape& solid, const btTransform& place) : solid(solid), place(place) {}
        void processTriangle(btVector3* corners, int, int) override {
            btTriangleShape triangle(corners[0], corners[1], corners[2]);
            // Bullet's default margin would thicken the triangle, and solids would touch it before
            // they reach the surface.
            triangle.setMargin(0);
            // The walk over the triangles cannot be stopped from here, but after the first find
            // the costly test is skipped.
            found = found || SolidsOverlap(solid, place, triangle, btTransform::getIdentity());
        }
    } any(solid, b.getWorldTransform().inverse() * a.getWorldTransform());
    btVector3 low, high;
    // The box is taken in the space of the triangles, as they are stored there; only those near it
    // are handed over.
    solid.getAabb(any.place, low, high);
    // A shape that is not convex has to be a btConcaveShape here; a compound must not be passed.
    static_cast<const btConcaveShape*>(shapeB)->processAllTriangles(&any, low, high);
    return any.found;
}

float PhysicsWorld::DistanceBetween(btCollisionObject& a, btCollisionObject& b, float most, Vec3* nearest) {
    LeastDistance least;
    least.to = &b;
    // Stays at this value, and `nearest` at zero, when nothing lies within `most`. Look at the
    // distance before using the point.
    least.distance = std::numeric_limits<float>::max();
    least.m_closestDistanceThreshold = most;
    simulation.contactPairTest(&a, &b, least);
    if (nearest) *nearest = FromBullet(least.nearest);
    return least.distance;
}

// ---- candidates

Candidates::Candidates(PhysicsWorld& world, const btCollisionObject& object)
    : _world(world), _list(std::exchange(world._spare, {})) {
    // The borrowed list still holds the last query's colliders; clearing keeps its memory. The
    // world's spare is empty meanwhile, so a query begun inside another gets a list of its own.
    _list.clear();
    world.tree.collideTVNoStackAlloc(world.tree.m_root, PhysicsWorld::VolumeOf(object), world._stack, *this);
}

// Instead of moving a box through the tree, it grows each box in the tree by `half` and sends a
// ray. `length` counts in multiples of `direction`: (0, 2, 0) with length 5 reaches 10 units, so
// pass a unit vector to get a distance.
Candidates::Candidates(PhysicsWorld& world, Vec3 from, Vec3 direction, float length, Vec3 half)
    : _world(world), _list(std::exchange(world._spare, {})) {
    _list.clear();
    btVector3 inverse, start = ToBullet(from), reach = ToBullet(half);
    unsigned signs[3];
    for (int i = 0; i < 3; i++) {
        // A ray along an axis has zeros in the others; a huge number stands in for the division by
        // zero.
        inverse[i] = direction[i] == 0 ? BT_LARGE_FLOAT : 1 / direction[i];
        signs[i] = inverse[i] < 0;
    }
    // Bullet does not read the second point, the ray's end; `length` alone limits it.
    world.tree.rayTestInternal(world.tree.m_root, start, start, inverse, signs, length, -reach, reach, world._stack,
                               *this);
}

} // namespace engine
