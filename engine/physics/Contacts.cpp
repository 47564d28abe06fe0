/*
 * Turns the state after a physics step into enter, stay and exit callbacks. Find gathers the pairs
 * inside triggers and the pairs that touch, sorts them and compares them with those of the round
 * before; each difference or continuation becomes news for the objects that listen. TellAll
 * delivers the news later, so that no callback runs while the pairs are being walked. The lists
 * `_insides` and `_touches` must stay sorted between rounds, as they are searched and merged by
 * order.
 */
#include "engine/physics/Contacts.h"

#include "engine/core/Layers.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

void Contacts::AddTrigger(Collider& trigger) { _triggers.push_back(&trigger); }

// Drops its pairs without an exit. Erasing keeps the order of the lists.
void Contacts::Forget(const Collider& collider) {
    std::erase(_triggers, &collider);
    std::erase_if(_insides, [&](const Inside& i) { return i.first == &collider || i.second == &collider; });
    // A side without a body is scenery, and its touch ends with its collider. A side with a body
    // keeps the touch and only loses the part, in the loop below.
    std::erase_if(_touches, [&](const Touch& t) {
        return (!t.first && t.firstPart == &collider) || (!t.second && t.secondPart == &collider);
    });
    for (Touch& touch : _touches) { // a body may go on touching with another part
        if (touch.firstPart == &collider) touch.firstPart = nullptr;
        if (touch.secondPart == &collider) touch.secondPart = nullptr;
    }
}
void Contacts::Forget(const Body& body) {
    std::erase_if(_touches, [&](const Touch& t) { return t.first == &body || t.second == &body; });
}

void Contacts::Find(PhysicsWorld& world) {
    FindInsides(world);
    FindTouches(world);
    // Last, because colliders that moved before this Find carry the present number. One that moved
    // in round 7 is tested while `_round` is 7 and counts as unmoved at 8, unless it moves again.
    _round++;
}

void Contacts::FindInsides(PhysicsWorld& world) {
    _insidesNow.clear();
    for (Collider* trigger : _triggers)
        for (Collider* other : Candidates(world, *trigger->_solid)) {
            // Equal bodies also covers two colliders without any, so a trigger in the scenery
            // ignores other scenery, and itself. Two triggers find each other twice; the pair is
            // kept only from the lower id: of 3 and 8, the one found from 3.
            if (trigger->_body == other->_body || (other->_isTrigger && other->Id() < trigger->Id()) ||
                !Layers::Collide(trigger->Owner().Layer(), other->Owner().Layer()))
                continue;
            Inside inside{{trigger->Id(), other->Id()}, trigger, other};
            // If neither moved, the answer of the last round still holds, and a search replaces
            // the costly overlap test.
            bool moved = trigger->_movedAt == _round || other->_movedAt == _round;
            if (moved ? PhysicsWorld::Overlap(*trigger->_solid, *other->_solid)
                      : std::binary_search(_insides.begin(), _insides.end(), inside))
                _insidesNow.push_back(inside);
        }
    std::sort(_insidesNow.begin(), _insidesNow.end());
    Compare(_insides, _insidesNow);
}

void Contacts::FindTouches(PhysicsWorld& world) {
    _touchesNow.clear();
    btDispatcher& dispatcher = *world.simulation.getDispatcher();
    for (int i = 0; i < dispatcher.getNumManifolds(); i++) {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        const btManifoldPoint* deepest = nullptr;
        for (int p = 0; p < manifold.getNumContacts(); p++)
            if (!deepest || manifold.getContactPoint(p).getDistance() < deepest->getDistance())
                deepest = &manifold.getContactPoint(p);
        // A manifold can outlive its points; an empty one is no touch.
        if (!deepest) continue;

        Touch touch{};
        auto identify = [](const btCollisionObject* object, int part, int& id, Body*& body, Collider*& collider) {
            if (btRigidBody::upcast(object)) {
                body = static_cast<Body*>(object->getUserPointer());
                // The contact's index picks the part of the body. One that is too large, or
                // negative and so made huge by the cast, gives the last part.
                collider = body->_solids.at(std::min(static_cast<size_t>(part), body->_solids.size() - 1)).collider;
                id = body->Id();
            } else {
                collider = static_cast<Collider*>(object->getUserPointer());
                id = collider->Id();
            }
        };
        identify(manifold.getBody0(), deepest->m_index0, touch.firstId, touch.first, touch.firstPart);
        identify(manifold.getBody1(), deepest->m_index1, touch.secondId, touch.second, touch.secondPart);
        touch.point = FromBullet(deepest->getPositionWorldOnB());
        touch.normal = FromBullet(deepest->m_normalWorldOnB);
        touch.distance = deepest->getDistance();
        // Puts the lower id first, so that a pair is the same whichever way the library names it.
        // The normal must turn with it, as it points from the second to the first.
        if (touch.firstId > touch.secondId) {
            std::swap(touch.firstId, touch.secondId);
            std::swap(touch.first, touch.second);
            std::swap(touch.firstPart, touch.secondPart);
            touch.normal = -touch.normal;
        }
        // The library keeps near points a while, which holds a trembling contact together. It begins with a real one.
        if (touch.distance <= 0 || std::binary_search(_touches.begin(), _touches.end(), touch))
            _touchesNow.push_back(touch);
    }
    // Each part of a body has contacts of its own; the deepest stands for all.
    std::sort(_touchesNow.begin(), _touchesNow.end(),
              [](const Touch& a, const Touch& b) { return a < b || (!(b < a) && a.distance < b.distance); });
    // Neither before the other means the same pair. `unique` keeps the first of each run, which
    // the sort made the deepest: -0.02 comes before 0.01.
    auto same = [](const Touch& a, const Touch& b) { return !(a < b) && !(b < a); };
    _touchesNow.erase(std::unique(_touchesNow.begin(), _touchesNow.end(), same), _touchesNow.end());
    Compare(_touches, _touchesNow);
}

// Walks both sorted lists side by side. With 1-2 and 3-4 before and 1-2 and 5-6 now, it reports
// stay for 1-2, exit for 3-4 and enter for 5-6.
template <class T> void Contacts::Compare(std::vector<T>& before, std::vector<T>& now) {
    auto old = before.begin();
    for (const T& pair : now) {
        for (; old != before.end() && *old < pair; ++old) Report(*old, Exit);
        bool known = old != before.end() && !(pair < *old);
        if (known) ++old;
        Report(pair, known ? Stay : Enter);
    }
    for (; old != before.end(); ++old) Report(*old, Exit);
    // The new pairs become the old ones for the next round; the other vector keeps its memory for
    // reuse.
    std::swap(before, now);
}

// ---- telling

void Contacts::Report(const Inside& inside, Change change) {
    // Tells the trigger's object, then the body of the other one. The first of a pair is always a
    // trigger; the second gets its own turn below only if it is one too.
    auto tell = [&](Collider& trigger, Collider& other) {
        Add(Callback::TriggerEnter, change, trigger.Owner(), {&other, &trigger});
        // Two triggers tell each other's objects; a body is told unless it was told already.
        if (other._body && !(other._isTrigger && &other._body->Owner() == &other.Owner()))
            Add(Callback::TriggerEnter, change, other._body->Owner(), {&trigger, &other});
    };
    tell(*inside.first, *inside.second);
    if (inside.second->_isTrigger) tell(*inside.second, *inside.first);
}

void Contacts::Report(const Touch& touch, Change change) {
    // A part is null when its collider was forgotten while the body's touch went on. If the touch
    // continues, the fresh entry names another part and is reported as a stay.
    if (!touch.firstPart || !touch.secondPart) return;
    // The second's velocity as seen from the first, with scenery at rest. The second side gets the
    // same numbers with the sign turned: 3 becomes -3.
    Vec3 speed =
        (touch.second ? touch.second->_velocityBefore : Vec3()) - (touch.first ? touch.first->_velocityBefore : Vec3());
    Add(Callback::CollisionEnter, change, touch.first ? touch.first->Owner() : touch.firstPart->Owner(),
        {touch.secondPart, touch.firstPart, touch.point, touch.normal, speed});
    Add(Callback::CollisionEnter, change, touch.second ? touch.second->Owner() : touch.secondPart->Owner(),
        {touch.firstPart, touch.secondPart, touch.point, -touch.normal, -speed});
}

void Contacts::Add(Callback enter, Change change, Object& to, const Collision& collision) {
    auto callback = static_cast<Callback>(static_cast<int>(enter) + change); // enter, stay and exit follow each other
    // Objects that do not listen cost no entry.
    if (Tell::Hears(to, callback)) _news.push_back({callback, &to, collision});
}

// A callback may switch off whatever comes later in the list.
void Contacts::TellAll() {
    for (const News& news : _news) {
        const Collision& collision = news.collision;
        // Checked at delivery, not when the news was made, since an earlier callback may have
        // removed either collider in between.
        auto isOn = [](const Ref<Collider>& collider) { return collider && collider->_node; };
        if (!news.to || !isOn(collision.collider) || !isOn(collision.own)) continue;
        switch (news.callback) {
        case Callback::TriggerEnter: Tell::TriggerEnter(*news.to, *collision.collider); break;
        case Callback::TriggerStay: Tell::TriggerStay(*news.to, *collision.collider); break;
        case Callback::TriggerExit: Tell::TriggerExit(*news.to, *collision.collider); break;
        case Callback::CollisionEnter: Tell::CollisionEnter(*news.to, collision); break;
        case Callback::CollisionStay: Tell::CollisionStay(*news.to, collision); break;
        default: Tell::CollisionExit(*news.to, collision);
        }
    }
    _news.clear();
}

} // namespace engine
