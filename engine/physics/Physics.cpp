/*
 * Answers questions about the world: what a ray, sphere or capsule strikes first, and what a box
 * overlaps. A cast becomes a Way, the tree gives candidates along it, and Nearest tries them one
 * by one and keeps the closest hit. Each candidate is cast against only on the short stretch where
 * it can be met, so distances are counted from the start of that stretch and converted back.
 * Queries over the world call Sync first, so that they see objects where they are now.
 */
#include "engine/physics/Physics.h"

#include "engine/maths/Maths.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/ParticleContact.h"

#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

namespace engine {

namespace {

// Holds the caller's test by reference, so it must not outlive the query.
struct WhatCounts {
    LayerSet layers;
    Triggers triggers;
    const ColliderTest& test;
    bool Takes(Collider& collider) const {
        // The caller's test comes last, after the cheap checks; an empty one accepts whatever
        // passed them.
        return layers.Has(collider.Owner().Layer()) && (triggers == Triggers::Hit || !collider.IsTrigger()) &&
               (!test || test(collider));
    }
};

// A straight way through the world, of a box with `half` its size.
struct Way {
    Vec3 from, direction; // of length 1
    float length;
    Vec3 half;

    // The part of the way on which the box overlaps another, with some room at both ends. Casts are exact only when
    // they begin near what they hit.
    bool Within(const btDbvtVolume& volume, float& enter, float& leave) const {
        // Growing the volume by the box's half size lets the box be treated as a point. Both
        // corners are taken relative to the start.
        Vec3 low = FromBullet(volume.Mins()) - half - from, high = FromBullet(volume.Maxs()) + half - from;
        enter = 0;
        leave = length;
        for (int axis = 0; axis < 3; axis++) {
            float speed = direction[axis];
            // Hardly any movement on this axis: instead of dividing by almost zero, ask whether
            // the start already lies between the two sides.
            if (std::abs(speed) < 1e-12f) {
                if (low[axis] > 0 || high[axis] < 0) return false;
                continue;
            }
            // Distances at which the way crosses the two sides. A negative speed swaps them, hence
            // min and max below. With sides at 2 and 4 and speed 1 the stretch is 2 to 4, and with
            // the room added 1.95 to 4.05.
            float a = low[axis] / speed, b = high[axis] / speed;
            enter = std::max(enter, std::min(a, b));
            leave = std::min(leave, std::max(a, b));
        }
        if (enter > leave) return false;
        enter = std::max(0.f, enter - 0.05f);
        leave = std::min(length, leave + 0.05f);
        return true;
    }
};

// The nearest hit of all that lies on the way. `cast(collider, enter, leave, hit)` looks at one of them.
template <class Cast> std::optional<Hit> Nearest(const Way& way, const WhatCounts& counts, Cast cast) {
    PhysicsWorld& world = PhysicsWorld::Get();
    // Before the candidates are gathered, as it may change the tree and the shapes.
    world.Sync();
    Hit nearest;
    nearest.distance = std::numeric_limits<float>::infinity();
    for (Collider* collider : Candidates(world, way.from, way.direction, way.length, way.half)) {
        float enter, leave;
        Hit hit;
        // From cheap to costly. A collider whose stretch begins beyond the nearest hit cannot beat
        // it and is never cast against. At equal distance the first one found stays.
        if (!way.Within(PhysicsWorld::VolumeOf(collider->Solid()), enter, leave) || enter >= nearest.distance ||
            !counts.Takes(*collider) || !cast(collider->Solid(), enter, leave, hit) || hit.distance >= nearest.distance)
            continue;
        hit.collider = collider;
        nearest = std::move(hit);
    }
    // No collider means that nothing was struck; the infinite distance never gets out.
    return nearest.collider ? std::optional(std::move(nearest)) : std::nullopt;
}

// The library leaves normals of stretched meshes as they were before the stretching.
Vec3 SurfaceNormal(const btCollisionObject& solid, const btVector3& found) {
    if (solid.getCollisionShape()->getShapeType() != SCALED_TRIANGLE_MESH_SHAPE_PROXYTYPE) return FromBullet(found);
    const btMatrix3x3& turn = solid.getWorldTransform().getBasis();
    // In Bullet a vector times a matrix multiplies by the transpose, which for a rotation is the
    // inverse.
    btVector3 local = found * turn; // turned back
    // Normals scale inversely to the surface. On a mesh stretched to 2 along x, (0.71, 0.71, 0)
    // becomes (0.35, 0.71, 0) and, at length 1, about (0.45, 0.89, 0).
    return FromBullet(turn * (local / solid.getCollisionShape()->getLocalScaling())).Normalized();
}

// One capsule, or sphere when a is b, against one collider.
struct Sweep {
    Vec3 a, b, direction;
    float radius;

    // Only the part of a long capsule that can reach the collider counts, for the sake of precision.
    void Shorten(const btDbvtVolume& volume, float length) {
        Vec3 along = b - a;
        float tall = along.Length();
        // Short capsules stay whole. This also catches a sphere, whose length of 0 could not be
        // divided by below.
        if (tall < 4 * radius) return;
        along = along / tall;
        Vec3 centre = FromBullet(volume.Center()), half = FromBullet(volume.Extents());
        // Where the collider's centre lies along the capsule, and how far the sweep slides in that
        // direction.
        float at = Dot(centre - a, along), moves = Dot(direction, along) * length;
        // Half the length of the volume's shadow on the capsule's line, with the radius added.
        float reach = std::abs(along.x) * half.x + std::abs(along.y) * half.y + std::abs(along.z) * half.z + radius;
        // For a capsule 100 long, a collider at 50 and a reach of 3, a sideways sweep keeps 47 to
        // 53. If it also slides 10 forward, parts further back can arrive, and it keeps 37 to 53.
        float low = std::clamp(at - reach - std::max(0.f, moves), 0.f, tall);
        float high = std::clamp(at + reach - std::min(0.f, moves), 0.f, tall);
        // `b` first, since both ends are measured from the old `a`.
        b = a + along * high;
        a = a + along * low;
    }

    bool Cast(btCollisionObject& solid, float enter, float leave, Hit& hit) const {
        btCapsuleShape shape(radius, Distance(a, b));
        // Bullet's capsule stands along y and is turned to lie from a to b. A sphere has no
        // direction to turn to.
        Quat turn = a == b ? Quat() : FromTo(Vec3::Up(), (b - a).Normalized());
        Vec3 centre = (a + b) / 2;
        btTransform from = ToBullet(centre + direction * enter, turn), to = ToBullet(centre + direction * leave, turn);
        // Only a stretch from 0 can begin in contact; a later one begins short of the volume. What
        // the shape already overlaps at the start is not a hit.
        if (enter == 0) {
            btCollisionObject probe;
            probe.setCollisionShape(&shape);
            probe.setWorldTransform(from);
            if (PhysicsWorld::Overlap(probe, solid)) return false;
        }
        btCollisionWorld::ClosestConvexResultCallback result(from.getOrigin(), to.getOrigin());
        btCollisionWorld::objectQuerySingle(&shape, from, to, &solid, solid.getCollisionShape(),
                                            solid.getWorldTransform(), result, 0);
        if (!result.hasHit()) return false;
        hit.point = FromBullet(result.m_hitPointWorld);
        hit.normal = FromBullet(result.m_hitNormalWorld);
        // The fraction is of the stretch, not of the whole way: half of 1.95 to 4.05 is a distance
        // of 3.
        hit.distance = enter + (leave - enter) * result.m_closestHitFraction;
        return true;
    }
};

} // namespace

// ---- rays

static bool CastRay(btCollisionObject& solid, const Way& way, float enter, float leave, Hit& hit) {
    btTransform from = ToBullet(way.from + way.direction * enter, Quat()),
                to = ToBullet(way.from + way.direction * leave, Quat());
    btCollisionWorld::ClosestRayResultCallback result(from.getOrigin(), to.getOrigin());
    result.m_flags =
        btTriangleRaycastCallback::kF_UseGjkConvexCastRaytest; // the default cast misses boxes and capsules
    btCollisionWorld::rayTestSingle(from, to, &solid, solid.getCollisionShape(), solid.getWorldTransform(), result);
    if (!result.hasHit()) return false;
    // A mesh is a mere surface without an inside, so a hit at the very start stands there.
    if (result.m_closestHitFraction == 0 && solid.getCollisionShape()->isConvex()) return false; // it began inside
    hit.distance = enter + (leave - enter) * result.m_closestHitFraction;
    // Worked out from the distance, so that point and distance agree exactly.
    hit.point = way.from + way.direction * hit.distance;
    hit.normal = SurfaceNormal(solid, result.m_hitNormalWorld);
    return true;
}

std::optional<Hit> Physics::Ray(Vec3 from, Vec3 direction, float length, LayerSet layers, Triggers triggers,
                                const ColliderTest& test) {
    direction = direction.Normalized();
    // `!(length > 0)` also turns away NaN. An infinite length passes and is cut to `Far` below.
    if (!from.IsFinite() || !direction.IsFinite() || direction == Vec3() || !(length > 0)) return {};
    Way way{from, direction, std::min(length, Far), {}};
    return Nearest(way, {layers, triggers, test}, [&](btCollisionObject& solid, float enter, float leave, Hit& hit) {
        return CastRay(solid, way, enter, leave, hit);
    });
}

std::optional<Hit> Physics::Line(Vec3 from, Vec3 to, LayerSet layers, Triggers triggers, const ColliderTest& test) {
    // If both ends are the same the direction is zero, and Ray returns nothing.
    return Ray(from, to - from, Distance(from, to), layers, triggers, test);
}

std::optional<Hit> Collider::Ray(Vec3 from, Vec3 direction, float length) const {
    direction = direction.Normalized();
    // IsCurrent comes last, as it may build the shape or sync the world. A disabled collider can
    // be asked too, and neither layers nor triggers are looked at.
    if (!from.IsFinite() || !direction.IsFinite() || direction == Vec3() || !(length > 0) || !IsCurrent()) return {};
    Way way{from, direction, std::min(length, Physics::Far), {}};
    float enter, leave;
    Hit hit;
    if (!way.Within(PhysicsWorld::VolumeOf(*_solid), enter, leave) || !CastRay(*_solid, way, enter, leave, hit))
        return {};
    hit.collider = const_cast<Collider*>(this);
    return hit;
}

// ---- sweeps and boxes

std::optional<Hit> Physics::Sphere(Vec3 from, float radius, Vec3 direction, float length, LayerSet layers,
                                   Triggers triggers, const ColliderTest& test) {
    // A capsule whose ends coincide.
    return Capsule(from, from, radius, direction, length, layers, triggers, test);
}

std::optional<Hit> Physics::Capsule(Vec3 a, Vec3 b, float radius, Vec3 direction, float length, LayerSet layers,
                                    Triggers triggers, const ColliderTest& test) {
    direction = direction.Normalized();
    if (!a.IsFinite() || !b.IsFinite() || !direction.IsFinite() || direction == Vec3() || !(length > 0) ||
        !(radius > 0))
        return {};
    Vec3 half = (b - a) / 2;
    // The way is that of the capsule's middle, and `half` is the box around it. From (0, 0, 0) to
    // (0, 2, 0) with radius 0.5 that is (0.5, 1.5, 0.5).
    Way way{(a + b) / 2, direction, std::min(length, Far),
            Vec3(std::abs(half.x), std::abs(half.y), std::abs(half.z)) + Vec3(radius)};
    return Nearest(way, {layers, triggers, test}, [&](btCollisionObject& solid, float enter, float leave, Hit& hit) {
        // A new one for each collider, because Shorten cuts it to fit that collider. The motion
        // stays the same, so distances remain comparable.
        Sweep sweep{a, b, direction, radius};
        sweep.Shorten(PhysicsWorld::VolumeOf(solid), way.length);
        return sweep.Cast(solid, enter, leave, hit);
    });
}

std::vector<Ref<Collider>> Physics::Box(Vec3 centre, Vec3 half, Quat rotation, LayerSet layers, Triggers triggers,
                                        const ColliderTest& test) {
    std::vector<Ref<Collider>> found;
    if (!centre.IsFinite() || !half.IsFinite() || !rotation.IsFinite()) return found;
    PhysicsWorld& world = PhysicsWorld::Get();
    world.Sync();
    btBoxShape shape(ToBullet(half));
    btCollisionObject probe;
    probe.setCollisionShape(&shape);
    probe.setWorldTransform(ToBullet(centre, rotation));
    WhatCounts counts{layers, triggers, test};
    // The tree compares only bounds, so each candidate still needs the exact test against the
    // turned box.
    for (Collider* collider : Candidates(world, probe))
        if (counts.Takes(*collider) && PhysicsWorld::Overlap(probe, collider->Solid())) found.push_back(collider);
    // By id, so that the result does not depend on the order in which the tree gives its
    // candidates.
    std::sort(found.begin(), found.end(), [](const auto& x, const auto& y) { return x->Id() < y->Id(); });
    return found;
}

// ---- what particles strike

std::optional<ParticleContact> FindParticleContact(Vec3 from, Vec3 to, LayerSet layers) {
    // Particles pass through triggers.
    std::optional<Hit> hit = Physics::Line(from, to, layers, Triggers::Ignore);
    if (!hit) return {};
    return ParticleContact{hit->point, hit->normal, hit->Object()};
}

} // namespace engine
