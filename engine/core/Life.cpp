/*
 * Moves components through their life by bits in their state, and calls the game at each change.
 * Waking lists a tree, creates its components and switches them on; switching on also registers
 * behaviours for the frame callbacks and queues their start. Leave only notes what is to be
 * destroyed, End runs the last callbacks and takes it out of the tree, and Bury finally frees the
 * memory. Callbacks can re-enter nearly all of this, so flags are set before a call and lists are
 * walked by index.
 */
#include "engine/core/Life.h"

#include "engine/core/References.h"
#include "engine/core/RoutineRunner.h"
#include "engine/core/Tags.h"

namespace engine {

namespace life {

// Callbacks change the trees that are being walked, so each walk first lists what it means to visit. Nested walks put
// theirs behind. Whatever dies meanwhile keeps its memory until the end of the frame.
static std::vector<Component*> visits;

class Visits {
public:
    Visits() : _from(visits.size()) {}
    // Cuts the shared list back to where this walk began, so walks have to end in the reverse
    // order of their beginning.
    ~Visits() { visits.resize(_from); }
    template <class Call> void Each(Call call) {
        // The end is fixed before the first call, since nested walks append behind it. Access goes
        // by index because their growth can move the vector's memory.
        for (size_t i = _from, to = visits.size(); i < to; i++) call(*visits[i]);
    }

private:
    size_t _from;
};

// Has the same index as Global: the hearers of Global[i] are in hearers[i].
static Life::Hearers hearers[std::size(Life::Global)];
static std::vector<Component*> toStart;
struct Leaver {
    Object* object;
    Component* component;
};
static std::vector<Leaver> leaving; // in the order of their Destroy
static std::vector<Object*> deadObjects;
static std::vector<Component*> deadComponents;

static Behaviour& AsBehaviour(Component& component) { return static_cast<Behaviour&>(component); }

} // namespace life

// ---- who hears the callbacks that come to all

void Life::Hearers::Add(Behaviour& who) { entries.push_back({who._enabledOrder, &who}); }

void Life::Hearers::Remove(Behaviour& who) {
    // The binary search works because SwitchOn hands out rising numbers and Add appends, which
    // keeps the entries sorted.
    auto at = std::lower_bound(entries.begin(), entries.end(), who._enabledOrder,
                               [](const Entry& entry, uint64_t order) { return entry.order < order; });
    if (at == entries.end() || at->who != &who) return;
    // The entry is emptied but not erased, as ForAll may be walking these entries by index right
    // now. The order stays in it, so later searches still work. Tidy removes it.
    at->who = nullptr;
    gone++;
}

void Life::Hearers::Tidy() {
    if (!gone) return;
    std::erase_if(entries, [](const Entry& entry) { return !entry.who; });
    gone = 0;
}

Life::Hearers& Life::Hearing(Callback callback) {
    for (size_t i = 0; i < std::size(Global); i++)
        if (Global[i] == callback) return life::hearers[i];
    throw Error("this callback does not come to all");
}

// ---- on and off

void Life::Collect(Object& object, bool onlyActive) {
    for (Component* component = object._first; component; component = component->_next)
        life::visits.push_back(component);
    // Parents are listed before their children, so callbacks reach the parent first.
    for (Transform* child : object._place->_children)
        if (!onlyActive || child->Owner()._activeInHierarchy) Collect(child->Owner(), onlyActive);
}

void Life::MarkActive(Object& object, bool active) {
    if (object._activeInHierarchy == active) return;
    object._activeInHierarchy = active;
    // A child that is switched off itself keeps its whole branch inactive, whatever happens above
    // it.
    for (Transform* child : object._place->_children)
        if (child->Owner()._active) MarkActive(child->Owner(), active);
}

void Life::Wake(Object& root) {
    Object* one = &root;
    WakeAll({&one, 1});
}

void Life::WakeAll(std::span<Object* const> roots) {
    life::Visits walk;
    for (Object* root : roots) {
        if (root->_stored || root->_dead || !root->_active) continue;
        // Below an inactive parent nothing wakes; the tree gets its turn when that parent wakes.
        if (Transform* parent = root->_place->_parent; parent && !parent->Owner()._activeInHierarchy) continue;
        MarkActive(*root, true);
        Collect(*root, true);
    }
    walk.Each([](Component& component) {
        // Checked again for each component, since an earlier callback may have destroyed it or put
        // its object to sleep. One that is skipped here stays without Created and can be created
        // by a later Wake.
        if (component._state & (Component::Created | Component::Dead) || !component._owner->_activeInHierarchy) return;
        // Set before the call, so a nested Wake does not create it a second time, and neither does
        // a later one if OnCreated throws.
        component._state |= Component::Created;
        Guarded(component, "OnCreated", [&] { component.OnCreated(); });
    });
    // A second pass, so that by the first OnEnabled the whole list has been through OnCreated.
    walk.Each([](Component& component) { SwitchOn(component); });
}

void Life::Sleep(Object& root) {
    if (!root._activeInHierarchy) return;
    MarkActive(root, false);
    life::Visits walk;
    // Lists inactive branches too. The tree has just been marked inactive, so a walk of active
    // children would find none.
    Collect(root);
    walk.Each([](Component& component) {
        // An earlier OnDisabled may have switched the object on again; its components then stay as
        // they are.
        if (component._owner->_activeInHierarchy) return;
        if (component._state & Component::HasRoutines) RoutineRunner::OwnerSlept(component);
        SwitchOff(component);
    });
}

void Life::SetActive(Object& object, bool active) {
    if (object._active == active || object._dead) return;
    object._active = active;
    if (active)
        Wake(object);
    else
        Sleep(object);
    if (Transform* parent = object._place->_parent) parent->OnChildrenChanged();
}

void Life::Added(Component& component) {
    // On an inactive object the component waits without Created until Wake finds it.
    if (!component._owner->_activeInHierarchy) return;
    component._state |= Component::Created;
    Guarded(component, "OnCreated", [&] { component.OnCreated(); });
    SwitchOn(component);
}

void Life::SwitchOn(Component& component) {
    uint16_t& state = component._state;
    // Goes on only if Created is set and the other three bits are clear. A component that is
    // already on is therefore neither registered nor called twice.
    if ((state & (Component::Created | Component::On | Component::Off | Component::Dead)) != Component::Created) return;
    if (!component._owner->_activeInHierarchy) return;
    state |= Component::On;
    // The new number is the highest so far. It puts the component last among the hearers and lets
    // ForAll tell who was enabled too late for a pass.
    component._enabledOrder = ++_orders;
    if (state & Component::IsBehaviour) {
        uint32_t hears = component._class->Callbacks();
        // The value of a callback in its enum is the number of its bit in this mask. Bit 0, tested
        // below, asks for OnStarted.
        for (size_t i = 0; i < std::size(Global); i++)
            if (hears >> static_cast<int>(Global[i]) & 1) life::hearers[i].Add(life::AsBehaviour(component));
        // ToStart prevents a second entry while one is pending; Started prevents a second
        // OnStarted after switching off and on.
        if ((hears & 1) && !(state & (Component::Started | Component::ToStart))) {
            state |= Component::ToStart;
            life::toStart.push_back(&component);
        }
    }
    if (state & Component::HasSwitch)
        Guarded(component, "OnEnabled", [&] { static_cast<Switchable&>(component).OnEnabled(); });
}

void Life::SwitchOff(Component& component) {
    if (!(component._state & Component::On)) return;
    // Cleared before OnDisabled, so that a nested SwitchOff returns at once.
    component._state &= static_cast<uint16_t>(~Component::On);
    if (component._state & Component::IsBehaviour) {
        uint32_t hears = component._class->Callbacks();
        for (size_t i = 0; i < std::size(Global); i++)
            if (hears >> static_cast<int>(Global[i]) & 1) life::hearers[i].Remove(life::AsBehaviour(component));
    }
    if (component._state & Component::HasSwitch)
        Guarded(component, "OnDisabled", [&] { static_cast<Switchable&>(component).OnDisabled(); });
}

// ---- callbacks of the frame

void Life::RunStarts() {
    // The size is read anew each time: what an OnStarted enables is appended and still starts in
    // this pass.
    for (size_t i = 0; i < life::toStart.size(); i++) {
        Component* component = life::toStart[i];
        if (!component) continue;
        component->_state &= static_cast<uint16_t>(~Component::ToStart);
        if (!(component->_state & Component::On)) continue; // it comes back here when it is enabled
        component->_state |= Component::Started;
        Guarded(*component, "OnStarted", [&] { life::AsBehaviour(*component).OnStarted(); });
    }
    life::toStart.clear();
}

void Life::RunPhysicsSteps() {
    // The limit is read before the first call, so behaviours enabled during this pass wait for the
    // next one.
    ForAll(Callback::PhysicsStep, _orders, "OnPhysicsStep", [](Behaviour& who) { who.OnPhysicsStep(); });
}
void Life::RunFrames() {
    // The limit dates from FrameBegins. If that saved 40, a behaviour enabled later in the frame
    // gets 41 and misses this OnFrame, but can hear OnLateFrame, whose limit is read afresh.
    ForAll(Callback::Frame, _ordersAtFrame, "OnFrame", [](Behaviour& who) { who.OnFrame(); });
}
void Life::RunLateFrames() {
    ForAll(Callback::LateFrame, _orders, "OnLateFrame", [](Behaviour& who) { who.OnLateFrame(); });
}

// ---- the end

void Life::MarkLeaving(Object& object) {
    object._leaving = true;
    for (Transform* child : object._place->_children) MarkLeaving(child->Owner());
}

void Life::Leave(Object& object) {
    if (object._dead) return;
    // Objects of a template end at once, without waiting for Bury.
    if (object._stored) return End(object);
    Transform& place = *object._place;
    size_t* staying = nullptr;
    std::vector<Transform*>& siblings = place.Siblings(staying);
    auto at = std::find(siblings.begin(), siblings.begin() + static_cast<ptrdiff_t>(*staying), &place);
    if (at == siblings.begin() + static_cast<ptrdiff_t>(*staying)) return; // already leaving
    // The siblings hold those that stay first and those that leave behind them. With A, B, C
    // staying and X leaving, the departure of A gives B, C, X, A, and the count drops from 3 to 2.
    std::rotate(at, at + 1, siblings.end());
    --*staying;
    MarkLeaving(object);
    life::leaving.push_back({&object, nullptr});
    if (place._parent) place._parent->OnChildrenChanged();
}

void Life::Leave(Component& component) {
    if (component._state & (Component::Leaving | Component::Dead)) return;
    if (&component == component.Owner()._place) throw Error("an object keeps its place; destroy the object");
    component._state |= Component::Leaving;
    life::leaving.push_back({nullptr, &component});
}

void Life::Finish(Component& component) {
    // Switching off first puts OnDisabled before OnDestroyed.
    SwitchOff(component);
    if (!(component._state & Component::Created)) return;
    // Clearing the bit before the call limits OnDestroyed to once, and only components that had
    // OnCreated get it.
    component._state &= static_cast<uint16_t>(~Component::Created);
    Guarded(component, "OnDestroyed", [&] { component.OnDestroyed(); });
}

void Life::Remove(Component& component) {
    Object& owner = *component._owner;
    Component** link = &owner._first;
    Component* before = nullptr;
    // Follows the pointer that leads to the component, so the first one in the list needs no case
    // of its own.
    while (*link && *link != &component) {
        before = *link;
        link = &before->_next;
    }
    if (!*link) return;
    *link = component._next;
    if (owner._last == &component) owner._last = before;
}

void Life::End(Component& component) {
    if (component._state & Component::Dead) return;
    if (&component == component.Owner()._place) throw Error("an object keeps its place; destroy the object");
    // Set before any callback: a nested End returns, and SwitchOn refuses the component from here
    // on.
    component._state |= Component::Dead;
    Finish(component);
    if (component._state & Component::HasRoutines) RoutineRunner::OwnerEnded(component);
    Remove(component);
    component.EndRefs();
    life::deadComponents.push_back(&component);
}

// Ends the refs of a tree whose callbacks have run. Nothing here calls the game, which could change the tree.
void Life::EndRefs(Object& object) {
    Tags::Leave(object);
    for (Component* component = object._first; component; component = component->_next) {
        component->_state |= Component::Dead;
        component->EndRefs();
    }
    // The buried mark tells an End still running for an object further down that its tree is
    // finished.
    object._dead = object._buried = true;
    object._activeInHierarchy = false;
    object.EndRefs();
    for (Transform* child : object._place->_children) EndRefs(child->Owner());
}

void Life::End(Object& object) {
    if (object._dead) return;
    object._dead = true;
    auto endRoutines = [](Component& component) {
        if (!(component._state & Component::HasRoutines)) return;
        // Cleared before the call, so the pass at the end finds only components that got the bit
        // again since.
        component._state &= static_cast<uint16_t>(~Component::HasRoutines);
        RoutineRunner::OwnerEnded(component);
    };
    if (!object._stored) MarkActive(object, false);
    for (bool more = !object._stored; more && !object._buried;) { // callbacks may move others into this tree
        life::Visits walk;
        Collect(object);
        more = false;
        // The whole tree is switched off before the first OnDestroyed runs.
        walk.Each([](Component& component) { SwitchOff(component); });
        walk.Each([&](Component& component) {
            // Another round follows as long as this one met a created component, so the loop ends
            // after a round without any.
            more |= (component._state & Component::Created) != 0;
            Finish(component);
            endRoutines(component);
        });
    }
    Transform& place = *object._place;
    if (object._buried) return; // an ancestor was destroyed meanwhile, with all of this
    // Kept because the place is detached next, while the parent must still hear of the change at
    // the end.
    Transform* parent = place._parent;
    place.Detach();
    life::Visits ended;
    // Lists the components before their refs end, for the last pass over routines.
    Collect(object);
    EndRefs(object);
    life::deadObjects.push_back(&object);
    ended.Each(endRoutines); // those that the last callbacks began
    if (parent && !parent->Owner()._dead) parent->OnChildrenChanged();
}

void Life::Discard(Component& component) { life::deadComponents.push_back(&component); }

void Life::Store(Object& root) {
    // This mark keeps WakeAll from waking the tree and lets End skip its callbacks.
    root._stored = true;
    for (Transform* child : root._place->_children) Store(child->Owner());
}

void Life::Unstore(Object& root) {
    root._stored = false;
    for (Transform* child : root._place->_children) Unstore(child->Owner());
}

void Life::Delete(Component* component) {
    ReleaseCircles(*component);
    delete component;
}

void Life::Bury() {
    // Callbacks run by End may let more objects leave. They are appended and end in this same
    // loop, which is why the entry is copied out and the size read again.
    for (size_t i = 0; i < life::leaving.size(); i++) {
        auto [object, component] = life::leaving[i];
        if (object)
            End(*object);
        else
            End(*component);
    }
    life::leaving.clear();
    if (life::deadObjects.empty() && life::deadComponents.empty()) return;
    // Must come before the deletions, or RunStarts would later touch freed components.
    std::erase_if(life::toStart, [](Component* component) { return component->IsDestroyed(); });
    while (!life::deadComponents.empty() || !life::deadObjects.empty()) {
        // The lists are moved out first, so whatever a destructor adds goes to fresh ones and is
        // freed in the next round.
        std::vector<Component*> components = std::exchange(life::deadComponents, {});
        std::vector<Object*> objects = std::exchange(life::deadObjects, {});
        for (Component* component : components) Delete(component);
        for (Object* object : objects) delete object;
    }
}

} // namespace engine
