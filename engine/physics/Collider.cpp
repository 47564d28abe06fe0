/*
 * Keeps one collider's shape in step with its object and puts it where it can be found. Enabling
 * joins it: Refresh builds the shape and places it, then the tree takes it for queries, and it
 * goes to the trigger list, to its body, or into the simulation as scenery. Later changes reach it
 * through Follow when the object moved and Remake when the shape is stale. A set `_node` means
 * that it has joined, and most steps here depend on that.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::SetIsTrigger(bool on) {
    _isTrigger = on;
    // Compares with the role it joined in, not with the old field, so it also works when
    // `_isTrigger` was written directly, as OnFieldsWritten needs.
    if (_node && _joinedAsTrigger != on) Rejoin();
}
void Collider::OnFieldsWritten() {
    SetIsTrigger(_isTrigger);
    ShapeChanged();
}

Ref<engine::Body> Collider::Body() const { return PhysicsWorld::Get().BodyAt(Place()); }

// ---- the shape

// The scale of a turning object trembles a little.
bool Collider::ScaleChanged() const {
    Vec3 scale = FollowsPlace() ? Place().WorldScale() : Vec3(1);
    // Relative to the scale itself: at scale 1 on all axes, a difference shorter than about
    // 0.00017 is ignored and spares a rebuild.
    return (scale - _scale).LengthSquared() > 1e-8f * scale.LengthSquared();
}

bool Collider::Refresh() const {
    Transform& place = Place();
    if (_shapeStale || ScaleChanged()) {
        _shapeStale = false;
        Vec3 scale = _scale = FollowsPlace() ? place.WorldScale() : Vec3(1);
        // Made once and kept, so that its address holds while shapes come and go.
        if (!_solid) {
            _solid.reset(new btCollisionObject);
            _solid->setUserPointer(const_cast<Collider*>(this));
            _solid->setCollisionFlags(btCollisionObject::CF_STATIC_OBJECT);
            _solid->setFriction(0.6f);
            _solid->forceActivationState(ISLAND_SLEEPING);
        }
        _shape = scale.IsFinite() ? MakeShape({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)}) : nullptr;
        if (_shape) _shape->setUserPointer(const_cast<Collider*>(this));
        // The assignment above destroyed the former shape, so the solid must be given the new one,
        // or null, before anything reads it.
        _solid->setCollisionShape(_shape.get());
    }
    if (!_shape) return false;
    Vec3 at = FollowsPlace() ? place.ToWorld(Centre()) : place.Position() + Centre();
    Quat rotation = FollowsPlace() ? place.Rotation() : Quat();
    // With a place that is not finite the solid stays where it last lay.
    if (at.IsFinite() && rotation.IsFinite()) _solid->setWorldTransform(ToBullet(at, rotation));
    return true;
}

// Outside the tree it may refresh itself. Once joined it leaves that to Sync, since refreshing
// alone would leave the tree with old bounds. `_node` is read only after Sync.
bool Collider::IsCurrent() const {
    if (!_node) return Refresh();
    PhysicsWorld::Get().Sync();
    return _node;
}

void Collider::ShapeChanged() {
    // Only the first change since the last refresh is queued, so ten setters in a row make one
    // entry. A disabled collider just stays stale until Join refreshes it.
    if (std::exchange(_shapeStale, true) || !PhysicsWorld::IsOpen()) return;
    if (Enabled()) PhysicsWorld::Get().changed.push_back(this);
}

::Bounds Collider::Bounds() const {
    // Without a shape, a box of no size at the object.
    if (!IsCurrent()) return {Place().Position(), {}};
    btDbvtVolume volume = PhysicsWorld::VolumeOf(*_solid);
    return ::Bounds::Between(FromBullet(volume.Mins()), FromBullet(volume.Maxs()));
}

// ---- its part in the world

void Collider::OnEnabled() {
    Place().Watch(Watcher::Physics);
    Join();
}
void Collider::OnDisabled() { Part(); }

void Collider::Join() {
    // Without a shape it stays out, with `_node` null, until Remake tries again.
    if (!Refresh()) return;
    PhysicsWorld& world = PhysicsWorld::Get();
    _node = world.tree.insert(PhysicsWorld::VolumeOf(*_solid), this);
    _body = world.BodyAt(Place());
    // Counts as moved, so that the next Find really tests it against triggers.
    _movedAt = world.contacts.Round();
    _joinedAsTrigger = _isTrigger;
    // A trigger is never put into the simulation, so nothing bounces off it.
    if (_isTrigger) return world.contacts.AddTrigger(*this);
    if (_body)
        _body->AddSolid(*this);
    else
        world.simulation.addCollisionObject(_solid.get(), btBroadphaseProxy::StaticFilter,
                                            btBroadphaseProxy::AllFilter ^ btBroadphaseProxy::StaticFilter);
}

void Collider::Part() {
    if (!_node) return;
    PhysicsWorld& world = PhysicsWorld::Get();
    world.tree.remove(_node);
    _node = nullptr;
    if (_body) _body->RemoveSolid(*this);
    // Only scenery has a broadphase handle of its own; a solid on a body does not.
    if (_solid->getBroadphaseHandle()) world.simulation.removeCollisionObject(_solid.get());
    _body = nullptr;
    world.contacts.Forget(*this);
}

void Collider::Rejoin() {
    Part();
    _shapeStale = true; // a mesh is another shape on a body
    Join();
}

// Changes the shape in place where it can. If the new shape fails, or it had not joined before, it
// parts and tries to join afresh.
void Collider::Remake() {
    if (!_shapeStale || !IsOn()) return;
    // What touched it goes on touching it: only the shape is another.
    PhysicsWorld& world = PhysicsWorld::Get();
    // Noted before the removal, which clears the handle.
    bool scenery = _solid && _solid->getBroadphaseHandle();
    if (scenery) world.simulation.removeCollisionObject(_solid.get());
    if (_node && Refresh()) {
        btDbvtVolume volume = PhysicsWorld::VolumeOf(*_solid);
        world.tree.update(_node, volume);
        _movedAt = world.contacts.Round();
        if (scenery)
            world.simulation.addCollisionObject(_solid.get(), btBroadphaseProxy::StaticFilter,
                                                btBroadphaseProxy::AllFilter ^ btBroadphaseProxy::StaticFilter);
        else if (_body)
            _body->SolidChanged(*this);
    } else {
        Part();
        Join();
    }
}

// The order matters: another body needs a full rejoin, another scale a new shape, and only what is
// left is a plain move.
void Collider::Follow() {
    if (!_node) return;
    PhysicsWorld& world = PhysicsWorld::Get();
    if (world.BodyAt(Place()) != _body) return Rejoin(); // it was hung elsewhere
    if (ScaleChanged()) _shapeStale = true;
    if (_shapeStale) return Remake();
    Refresh();
    btDbvtVolume volume = PhysicsWorld::VolumeOf(*_solid);
    world.tree.update(_node, volume);
    _movedAt = world.contacts.Round();
    if (_solid->getBroadphaseHandle())
        world.simulation.updateSingleAabb(_solid.get());
    else if (_body && !_isTrigger)
        _body->SolidMoved(*this);
}

// ---- asked alone

Vec3 Collider::Closest(Vec3 point) const {
    PhysicsWorld& world = PhysicsWorld::Get();
    if (!point.IsFinite() || !IsCurrent()) return Place().Position();
    ::Bounds bounds = Bounds();
    btSphereShape dot(0);
    btCollisionObject probe;
    probe.setCollisionShape(&dot);
    probe.setWorldTransform(ToBullet(point, Quat()));
    Vec3 nearest = bounds.centre;
    // The distance to the centre of the bounds plus their half diagonal reaches past every point
    // of the shape. From 5 away with half extents of 1 that is about 6.73.
    float reach = Distance(point, bounds.centre) + bounds.half.Length();
    return world.DistanceBetween(probe, *_solid, reach, &nearest) <= 0 ? point : nearest;
}

COMPONENT(Collider, FIELD(_isTrigger))

} // namespace engine
