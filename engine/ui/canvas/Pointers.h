// Inside of the interface: turns touches and the mouse into pointer events, once a frame. Every finger is a pointer of
// its own.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/canvas/PointerEvents.h"

namespace engine {

class Pointer {
public:
    explicit Pointer(int id) { _event.Id = id; }
    int Id() const { return _event.Id; }

    enum Press : uint8_t { None, Down, Up, Cancel };
    void Move(Vec2 to, Press press, Vec2 wheel = {});
    void Leave(); // the finger is gone

private:
    void Hover();
    void Begin();
    bool Reaches(const Ref<Object>& hit) const;
    void Drag();
    void End(bool clicks);
    template <class Event> void TellDragEdge(void (Event::*method)(PointerEvent&), const char* name);

    PointerEvent _event;
    Ref<Object> _entered, _exits; // who heard the enter, who will hear the exit
    Ref<Object> _down, _click, _drag;
    bool _held = false;
    bool _dragTaken = false; // by another object than the one that would hear the click
    bool _anywhere = false;  // was told a place before
};

class Pointers {
public:
    static void Dispatch(); // step 5
    static void Select(const Ref<Object>& object);
};

} // namespace engine
