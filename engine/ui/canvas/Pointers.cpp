/*
 * Once a frame Dispatch feeds the mouse and each touch into its own Pointer through Move. Move
 * first looks up what lies under the pointer, then begins or continues a press, scrolls, and ends
 * the press last. Each event goes to the nearest object, from the hit one upwards, that has an
 * enabled component for it. The pointers and the selected object are file-wide state, which the
 * app part below resets.
 */
#include "engine/ui/canvas/Pointers.h"

#include "engine/core/Frame.h"
#include "engine/input/InputState.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/canvas/Raycaster.h"

#include <map>

namespace engine {

namespace pointers {

// An entry lives from the first sight of a touch until it ends or is cancelled. References into a
// map stay valid while other entries come and go.
static std::map<int, Pointer> fingers;
static std::optional<Pointer> mouse;
static Ref<Object> selected;

static const Frame::Hook dispatch(Step::Pointers, &Pointers::Dispatch);
static const AppPart part(
    "pointers", [] {},
    [] {
        fingers.clear();
        mouse.reset();
        selected = nullptr;
    });

// A component that is not Switchable has no off state and counts as on.
template <class Event> static bool IsEnabled(Event& hearer) {
    auto* component = dynamic_cast<Switchable*>(&hearer);
    return !component || component->Enabled();
}

// The nearest object from there upwards with a component that is on and hears the event.
template <class Event> static Ref<Object> ReceiverFrom(const Ref<Object>& from) {
    for (Ref<Object> at = from; at; at = at->Parent()) {
        bool hears = false;
        // An object whose hearers are all switched off is passed over, so the event climbs on to
        // its parent.
        at->Each<Event>(Own, OnlyActive, [&](Event& hearer) { hears |= IsEnabled(hearer); });
        if (hears) return at;
    }
    return {};
}

// type_identity_t keeps the arguments out of deduction: Args comes from the method alone, so an
// event taken by reference is passed on by reference and not copied.
template <class Event, class... Args> static void
Tell(const Ref<Object>& object, const char* name, void (Event::*method)(Args...), std::type_identity_t<Args>... args) {
    if (!object || !object->IsActiveInHierarchy()) return;
    for (const Ref<Event>& hearer : object->All<Event>()) {
        if (!hearer || !IsEnabled(*hearer)) continue; // an earlier one may have ended it
        // A hearer has to be a Component as well; the cast to a reference throws std::bad_cast
        // otherwise.
        auto& component = dynamic_cast<Component&>(*hearer);
        engine::Tell::Guard(component, name, [&] { ((*hearer).*method)(args...); });
    }
}

} // namespace pointers

// ---- one pointer

void Pointer::Move(Vec2 to, Press press, Vec2 wheel) {
    // The first call has no earlier place to compare with. A finger that lands at (300, 200) gets
    // a Delta of zero; moving on to (310, 200) then gives (10, 0).
    _event.Delta = std::exchange(_anywhere, true) ? to - _event.Position : Vec2();
    _event.Moving = _event.Delta != Vec2();
    _event.Position = to;
    _event.Wheel = wheel;
    Hover();
    // A held pointer also passes through Drag in the frame of its release, so a last jump can
    // still turn the press into a drag before End decides about the click.
    if (press == Down)
        Begin();
    else if (_held)
        Drag();
    if (wheel != Vec2())
        pointers::Tell<IScroll>(pointers::ReceiverFrom<IScroll>(_event.Hit), "OnScroll", &IScroll::OnScroll, _event);
    if (press == Up || press == Cancel) End(press == Up);
}

void Pointer::Hover() {
    Ref<Graphic> hit = Raycaster::HitAt(_event.Position);
    Ref<Canvas> canvas = hit ? Canvas::Of(hit->Owner()) : Ref<Canvas>(); // none when a filter took the element away
    _event.Hit = canvas ? Ref<Object>(&hit->Owner()) : Ref<Object>();
    _event.Camera = canvas ? canvas->Camera() : nullptr;
    // Looked up separately, because an object may hear one of the two and not the other. The exit
    // is told before the enter, when _event.Hit is already the new object.
    Ref<Object> enters = pointers::ReceiverFrom<IPointerEnter>(_event.Hit),
                exits = pointers::ReceiverFrom<IPointerExit>(_event.Hit);
    if (exits != _exits)
        pointers::Tell<IPointerExit>(std::exchange(_exits, exits), "OnPointerExit", &IPointerExit::OnPointerExit,
                                     _event);
    if (enters == _entered) return;
    _entered = enters;
    pointers::Tell<IPointerEnter>(enters, "OnPointerEnter", &IPointerEnter::OnPointerEnter, _event);
}

void Pointer::Leave() {
    _event.Hit = nullptr;
    pointers::Tell<IPointerExit>(std::exchange(_exits, {}), "OnPointerExit", &IPointerExit::OnPointerExit, _event);
    _entered = nullptr;
}

// A key aims at a control by name, so it needs no protection.
bool Pointer::Reaches(const Ref<Object>& hit) const {
    // Negative ids skip the guard, and so does an object without a Graphic.
    Ref<Graphic> graphic = hit && _event.Id >= 0 ? hit->Find<Graphic>() : Ref<Graphic>();
    return !graphic || PressGuard::Lets(*graphic);
}

void Pointer::Begin() {
    _held = true;
    _event.PressPosition = _event.Position;
    _event.Dragging = _dragTaken = false;
    _event.Pressed = Reaches(_event.Hit) ? _event.Hit : Ref<Object>();
    // _held stays on without a pressed object, but no receivers are looked up, and the selection
    // stays as it was.
    if (!_event.Pressed) return;
    _click = pointers::ReceiverFrom<IPointerClick>(_event.Hit);
    _drag = pointers::ReceiverFrom<IDrag>(_event.Hit);
    _down = pointers::ReceiverFrom<IPointerDown>(_event.Hit);
    // The receivers are all found before OnPointerDown runs, since a handler may change the
    // hierarchy. If nobody here hears ISelect, this is empty and the Select below clears the
    // selection.
    Ref<Object> selects = pointers::ReceiverFrom<ISelect>(_event.Hit);
    pointers::Tell<IPointerDown>(_down, "OnPointerDown", &IPointerDown::OnPointerDown, _event);
    Pointers::Select(selects);
}

void Pointer::Drag() {
    auto gone = [](Ref<Object>& object) {
        // Dropping the reference is final for this press: the object gets no more drags, no
        // release and no click.
        if (object && !object->IsActiveInHierarchy()) object = nullptr; // also when it is on again before the release
    };
    gone(_down);
    gone(_click);
    gone(_drag);
    constexpr float Threshold = 8; // units of 1080
    if (!_event.Dragging) {
        // Measured straight from the place of the press and scaled by screen height: 8 pixels at
        // 1080, 16 at 2160. Once passed, coming back does not end the drag.
        if ((_event.Position - _event.PressPosition).Length() <= Threshold * Screen::Size().y / 1080) return;
        _event.Dragging = true;
        // When a list hears the drag and a button in it the click, dragging the list costs the
        // button its click. One object that hears both keeps its click.
        _dragTaken = _drag && _drag != _click;
        TellDragEdge(&IDragBegin::OnDragBegin, "OnDragBegin");
    }
    if (_event.Moving) pointers::Tell<IDrag>(_drag, "OnDrag", &IDrag::OnDrag, _event);
}

// The beginning and the end go to whoever is dragged, and also to the nearest object that only listens.
template <class Event> void Pointer::TellDragEdge(void (Event::*method)(PointerEvent&), const char* name) {
    Ref<Object> nearest = pointers::ReceiverFrom<Event>(_event.Pressed), dragged = _drag;
    pointers::Tell<Event>(nearest, name, method, _event);
    // An object that is both the nearest listener and the dragged one is told once.
    if (dragged != nearest) pointers::Tell<Event>(dragged, name, method, _event);
}

void Pointer::End(bool clicks) {
    // A release without a press does nothing, and neither does a second End that a handler sets
    // off.
    if (!std::exchange(_held, false)) return;
    // Goes to the object that heard the press, wherever the pointer is now.
    pointers::Tell<IPointerUp>(std::exchange(_down, {}), "OnPointerUp", &IPointerUp::OnPointerUp, _event);
    // The release must lead to the same click receiver, not to the same element: pressing a
    // button's label and releasing over its icon still clicks.
    if (clicks && _click && !_dragTaken && pointers::ReceiverFrom<IPointerClick>(_event.Hit) == _click)
        pointers::Tell<IPointerClick>(_click, "OnPointerClick", &IPointerClick::OnPointerClick, _event);
    if (_event.Dragging) TellDragEdge(&IDragEnd::OnDragEnd, "OnDragEnd");
    _event.Dragging = _dragTaken = false;
    // Cleared after the telling, so that the handlers above can still read Pressed.
    _event.Pressed = _click = _drag = nullptr;
}

// ---- all of them

void Pointers::Dispatch() {
    // An inactive object loses the selection without OnDeselect, which Tell would not deliver to
    // it anyway.
    if (pointers::selected && !pointers::selected->IsActiveInHierarchy()) pointers::selected = nullptr;
    const InputState& input = InputState::Now();
    // Capturing the mouse ends a press without a click and sends the exit. The mouse starts anew
    // afterwards, so the way it went meanwhile does not show up as Delta.
    if (input.captured && pointers::mouse) {
        pointers::mouse->Move(input.mouseAt, Pointer::Cancel);
        pointers::mouse->Leave();
        pointers::mouse.reset();
    } else if (input.hasMouse && !input.captured) {
        if (!pointers::mouse) pointers::mouse.emplace(0);
        const InputState::Button& left = input.mouse[0];
        pointers::mouse->Move(input.mouseAt,
                              left.down                         ? Pointer::Down
                              : left.up && input.mouseCancelled ? Pointer::Cancel
                              : left.up                         ? Pointer::Up
                                                                : Pointer::None,
                              input.wheel);
    }
    for (const Touch& touch : input.touches) {
        if (touch.FromMouse) continue;
        Pointer& finger = pointers::fingers.try_emplace(touch.Id, touch.Id).first->second;
        bool ended = touch.Phase == TouchPhase::Ended, cancelled = touch.Phase == TouchPhase::Cancelled;
        finger.Move(touch.Position, touch.Phase == TouchPhase::Began ? Pointer::Down
                                    : ended                          ? Pointer::Up
                                    : cancelled                      ? Pointer::Cancel
                                                                     : Pointer::None);
        if (!ended && !cancelled) continue;
        // The release has been told by now; the finger leaves what it hovers over, and its id may
        // then return as a new pointer.
        finger.Leave();
        pointers::fingers.erase(touch.Id);
    }
}

void Pointers::Select(const Ref<Object>& object) {
    if (object == pointers::selected) return;
    // Changed before anyone is told, so that handlers asking for the selection see the new one.
    Ref<Object> before = std::exchange(pointers::selected, object);
    pointers::Tell<IDeselect>(before, "OnDeselect", &IDeselect::OnDeselect);
    // An OnDeselect handler may have selected something else; that call has told its own object,
    // and this one is out of date.
    if (pointers::selected == object) pointers::Tell<ISelect>(object, "OnSelect", &ISelect::OnSelect);
}

void Input::Select(const Ref<Object>& object) { Pointers::Select(object); }
Ref<Object> Input::Selected() { return pointers::selected; }

bool Input::IsOverUi(int id) {
    for (const Touch& touch : Touches())
        if (touch.Id == id) return !!Raycaster::HitAt(touch.Position);
    // The mouse answers whatever the id, but only while there are no touches. With touches
    // present, an unknown id gives false.
    return Touches().empty() && !IsPointerCaptured() && InputState::Now().hasMouse && Raycaster::HitAt(MousePosition);
}

} // namespace engine
