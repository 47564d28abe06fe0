// Inside of the engine: brings objects to life, switches them on and off, runs their callbacks and buries them. Game
// code reaches all of this through Object, Component and the frame.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {

class Life {
public:
    // Runs OnCreated and then OnEnabled for everything in the tree that is active and has not had them.
    static void Wake(Object& root);
    static void WakeAll(std::span<Object* const> roots); // as one tree
    static void Sleep(Object& root);                     // OnDisabled, at once
    static void SetActive(Object& object, bool active);
    static void Added(Component& component);
    static void SwitchOn(Component& component);
    static void SwitchOff(Component& component);

    static void Leave(Object& object); // destroyed at the end of the frame
    static void Leave(Component& component);
    static void End(Object& object); // destroyed now
    static void End(Component& component);
    static void Discard(Component& component); // only gives its memory back
    static void Store(Object& root);           // it belongs to a template from now on
    static void Unstore(Object& root);
    static void Delete(Component* component);
    static void Bury(); // step 13: ends what leaves and gives the memory back

    static void FrameBegins() { _ordersAtFrame = _orders; }
    static void RunStarts(); // until none is pending
    static void RunPhysicsSteps();
    static void RunFrames();
    static void RunLateFrames();

    // The components that hear one of the callbacks that come to all of them.
    struct Hearers {
        struct Entry {
            uint64_t order;
            Behaviour* who; // none once it was switched off
        };
        std::vector<Entry> entries;
        size_t gone = 0;
        void Add(Behaviour& who);
        void Remove(Behaviour& who);
        void Tidy();
    };
    static constexpr Callback Global[] = {Callback::PhysicsStep, Callback::Frame,  Callback::LateFrame,
                                          Callback::Overlay,     Callback::Paused, Callback::Focus,
                                          Callback::Quit};
    static Hearers& Hearing(Callback callback);
    // Calls one of them on every component that was enabled by then.
    template <class Call> static void ForAll(Callback callback, uint64_t lastOrder, const char* name, Call call) {
        Hearers& hearers = Hearing(callback);
        hearers.Tidy();
        for (size_t i = 0, count = hearers.entries.size(); i < count; i++) {
            auto [order, who] = hearers.entries[i];
            if (!who) continue;
            if (order > lastOrder) break;
            try {
                call(*who);
            } catch (...) {
                Tell::LogError(*who, name);
            }
        }
    }
    static uint64_t Orders() { return _orders; }

private:
    static void Collect(Object& object, bool onlyActive = false);
    static void MarkActive(Object& object, bool active);
    static void MarkLeaving(Object& object);
    static void EndRefs(Object& object);
    static void Finish(Component& component); // OnDisabled, OnDestroyed
    static void Remove(Component& component); // from the list of its object
    template <class Call> static void Guarded(Component& component, const char* name, Call call) {
        try {
            call();
        } catch (...) {
            Tell::LogError(component, name);
        }
    }

    static inline uint64_t _orders = 0, _ordersAtFrame = 0;
};

} // namespace engine
