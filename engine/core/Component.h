// A part of an object: what it looks like, how it moves, what it does. Every class has a COMPONENT description in its
// source file, through which `Add` and templates find it. Game code mostly derives from `Behaviour`.
#pragma once

#include "base/Log.h"
#include "engine/core/Class.h"
#include "engine/core/Routine.h"

namespace engine {

class Object;
class Transform;

enum Where { Own, Down, Up };           // the object; it and what is below; it and its ancestors
enum Also { OnlyActive, AlsoInactive }; // an object's own components are found in any case

class Component : public Referable {
public:
    Component() = default;
    Component(const Component&) = delete;
    virtual ~Component();

    Object& Owner() const;
    Transform& Place() const;
    template <class T> Ref<T> Find(Where where = Own, Also also = OnlyActive) const;
    template <class T> std::vector<Ref<T>> All(Where where = Own, Also also = OnlyActive) const;
    String ClassName() const; // "MessageBoxScreen"
    const Class& Described() const;
    int Id() const { return _id; }

    void Destroy();    // only this component, at the end of this frame
    void DestroyNow(); // refs are empty at once
    bool IsDestroyed() const { return _state & Dead; }

    // Runs at once up to its first wait. It ends for good when the object is deactivated or destroyed.
    Running StartRoutine(Routine routine);
    void StopRoutines();
    // For calls that must also come while the object is inactive: only destruction or `Stop` ends them. Game time.
    Running CallLater(float seconds, std::function<void()> call, float every = 0);

    static void* operator new(size_t size);
    static void operator delete(void* memory, size_t size);

protected:
    virtual void OnCreated() {}
    virtual void OnDestroyed() {}
    // A clip or the debug browser wrote fields of this live component: recompute what depends on them.
    virtual void OnFieldsWritten() {}
    // Whether object and component are both on. Components without a switch follow their object.
    bool IsOn() const { return _state & On; }

private:
    friend class Behaviour;
    friend class Life;
    friend class Object;
    friend class RoutineRunner;
    friend struct Routine::promise_type;
    friend class Copier;
    friend class Switchable;
    friend class Tell;
    friend void FieldsWritten(Component& component);

    enum State : uint16_t {
        Created = 1,  // OnCreated ran
        On = 2,       // between OnEnabled and OnDisabled
        Off = 4,      // switched off by SetEnabled
        Started = 8,  // OnStarted ran
        ToStart = 16, // waits for it
        Leaving = 32, // destroyed at the end of this frame
        Dead = 64,    // destroyed; refs are empty
        HasSwitch = 128,
        IsBehaviour = 256,
        HasRoutines = 512,
        HasCalls = 1024, // events with authored calls
    };

    Object* _owner = nullptr;
    Component* _next = nullptr; // of the same object
    const Class* _class = nullptr;
    Component* _copy = nullptr; // made by the copy under way
    int _id = 0;
    uint16_t _state = 0;
    uint32_t _copyNumber = 0;
    uint64_t _enabledOrder = 0; // counts up with every enabling
};

// Tells a live component that its fields were written from outside.
void FieldsWritten(Component& component);

// A component that can be switched on and off by itself: behaviours, renderers, lights, colliders, cameras, canvases,
// widgets, animators.
class Switchable : public Component {
public:
    Switchable() { _state |= HasSwitch; }
    bool Enabled() const { return !(_state & Off); }
    void SetEnabled(bool on);

protected:
    virtual void OnEnabled() {}  // whenever object and component come to be both on
    virtual void OnDisabled() {} // and when they no longer are; also before OnDestroyed

private:
    friend class Life;
};

} // namespace engine

#include "engine/core/Object.h"
