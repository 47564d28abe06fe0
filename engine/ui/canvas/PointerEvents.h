// What fingers and the mouse do to interface elements. A component hears an event by deriving from its interface; the
// nearest object from the touched element upwards with such a component hears it, and nobody beneath.
#pragma once

#include "base/Ref.h"
#include "base/Vec.h"

namespace engine {

class Camera;
class Object;

struct PointerEvent {
    int Id = 0;    // of the touch; the mouse has 0
    Vec2 Position; // pixels of `Screen::Size()` from the lower left, as all screen points
    Vec2 Delta;    // since the frame before
    Vec2 PressPosition;
    bool Dragging = false;      // moved further than a tap allows
    bool Moving = false;        // moved in this frame
    Ref<Object> Hit;            // the element under the pointer, or none
    Ref<Object> Pressed;        // the element under it when it went down
    Ref<engine::Camera> Camera; // that draws the element's canvas; none for overlays
    Vec2 Wheel;                 // notches, for `IScroll`
};

#define ENGINE_POINTER_EVENT(Interface, Method)                                                                        \
    class Interface {                                                                                                  \
    public:                                                                                                            \
        virtual void Method(PointerEvent& event) = 0;                                                                  \
                                                                                                                       \
    protected:                                                                                                         \
        ~Interface() = default;                                                                                        \
    };

ENGINE_POINTER_EVENT(IPointerEnter, OnPointerEnter)
ENGINE_POINTER_EVENT(IPointerExit, OnPointerExit)
ENGINE_POINTER_EVENT(IPointerDown, OnPointerDown)
ENGINE_POINTER_EVENT(IPointerUp, OnPointerUp)       // goes to whoever got the down, wherever the pointer is
ENGINE_POINTER_EVENT(IPointerClick, OnPointerClick) // pressed and released on the same one
ENGINE_POINTER_EVENT(IDragBegin, OnDragBegin)       // after 8 units of 1080
ENGINE_POINTER_EVENT(IDrag, OnDrag)                 // every frame in which it moved
ENGINE_POINTER_EVENT(IDragEnd, OnDragEnd)
ENGINE_POINTER_EVENT(IScroll, OnScroll)
#undef ENGINE_POINTER_EVENT

class ISelect {
public:
    virtual void OnSelect() = 0; // pressed, or `Input::Select`

protected:
    ~ISelect() = default;
};
class IDeselect {
public:
    virtual void OnDeselect() = 0;

protected:
    ~IDeselect() = default;
};

// May refuse that its object, or something below it, is hit at a screen point. A refused point falls to what lies
// beneath.
class IHitFilter {
public:
    virtual bool Accepts(Vec2 point, Camera* camera) = 0;

protected:
    ~IHitFilter() = default;
};

} // namespace engine
