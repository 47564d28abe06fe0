// Inside of physics: remembers what touches what, and tells the objects when that begins, goes on and ends. What is
// switched off or destroyed is forgotten in silence.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/physics/Collision.h"

namespace engine {

class PhysicsWorld;

class Contacts {
public:
    void AddTrigger(Collider& trigger);
    void Forget(const Collider& collider);
    void Forget(const Body& body);
    void Find(PhysicsWorld& world); // after a step
    void TellAll();
    int Round() const { return _round; } // counts up with each `Find`

private:
    struct Pair { // ordered by ids, which count up with creation: the same on every run
        int firstId, secondId;
        bool operator<(const Pair& o) const {
            return firstId != o.firstId ? firstId < o.firstId : secondId < o.secondId;
        }
    };
    struct Inside : Pair { // a trigger and what is in it, which may be a trigger too
        Collider *first, *second;
    };
    struct Touch : Pair {     // a body and another one or some scenery
        Body *first, *second; // none for scenery
        Collider *firstPart, *secondPart;
        Vec3 point, normal; // from the second to the first
        float distance;
    };
    struct News {
        Callback callback;
        Ref<Object> to;
        Collision collision;
    };
    enum Change { Enter, Stay, Exit };

    void FindInsides(PhysicsWorld& world);
    void FindTouches(PhysicsWorld& world);
    template <class T> void Compare(std::vector<T>& before, std::vector<T>& now); // both in order
    void Report(const Inside& inside, Change change);
    void Report(const Touch& touch, Change change);
    void Add(Callback enter, Change change, Object& to, const Collision& collision);

    std::vector<Collider*> _triggers;
    std::vector<Inside> _insides, _insidesNow;
    std::vector<Touch> _touches, _touchesNow;
    std::vector<News> _news;
    int _round = 1;
};

} // namespace engine
