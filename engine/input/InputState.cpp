/*
 * Turns the queue of fed events into the state of one frame, which `Input` then reads. `TakeFeed`
 * first ages the old state and settles the capture, then applies the events, and last lets mouse
 * and finger stand in for each other. A press or release closes its channel for the rest of the
 * frame, and later events of that channel wait in the queue, so a quick tap is seen as down in one
 * frame and up in the next. `mouse` holds the real buttons and `buttons` what the game sees, with
 * the finger mixed in; keeping them apart stops a finger from coming back as a second touch.
 */
#include "engine/input/InputState.h"

#include "engine/core/Frame.h"
#include "engine/core/Time.h"

#include <algorithm>

namespace engine {

namespace inputstate {

static std::unique_ptr<InputState> state;
// The next call of `Now` makes a fresh state. The fields of `Input` live outside it and have to be
// set back by hand.
static void Reset() {
    state.reset();
    Input::MousePosition = Input::MouseDelta = {};
    Input::Wheel = 0;
    Input::TouchesAreMouse = true;
    Input::ByFinger = false;
    Input::LastActivity = 0;
}
// The window and the driver feed in the same step, before this.
static const Frame::Hook take(
    Step::Input, [] { InputState::Now().TakeFeed(); }, 100);
static const AppPart part("input", &Reset, &Reset);

// A number for each thing that can go down and up.
static int64_t ChannelOf(const InputEvent& event) {
    switch (event.kind) {
    case InputEvent::Touch: return event.number * 4;
    case InputEvent::MouseMove:
    case InputEvent::MouseButton: return 1;
    case InputEvent::Key: return event.number * 4 + 2;
    default: return 3;
    }
}

} // namespace inputstate

InputState& InputState::Now() {
    if (!inputstate::state) inputstate::state = std::make_unique<InputState>();
    return *inputstate::state;
}

// Down, up and down of one key between two frames take three frames: the first press closes the
// channel and the other two wait, then the release closes it again.
void InputState::TakeFeed() {
    NextFrame();
    FollowCapture();
    // Events are read from one list while those that wait go back into the other, in their old
    // order.
    std::swap(_queue, _taking);
    for (InputEvent& event : _taking) {
        Input::LastActivity = Time::Real;
        bool waits = std::find(_closed.begin(), _closed.end(), inputstate::ChannelOf(event)) != _closed.end();
        // Comes before the question of waiting, so that text fields miss no press.
        if (event.kind == InputEvent::Key) TakeKey(event);
        if (waits || !Take(event)) _queue.push_back(std::move(event));
    }
    _taking.clear();
    MouseIsTouch();
    FingerIsMouse();
}

// A touch that has ended stays visible for one frame and goes here, together with its link to the
// source; its id is free from then on.
void InputState::NextFrame() {
    std::erase_if(touches, [&](const engine::Touch& touch) {
        if (touch.Phase != TouchPhase::Ended && touch.Phase != TouchPhase::Cancelled) return false;
        std::erase_if(_fingers, [&](auto& finger) { return finger.second == touch.Id; });
        return true;
    });
    for (engine::Touch& touch : touches) {
        touch.Phase = TouchPhase::Stationary;
        touch.Delta = {};
        touch.DeltaTime = Time::RealDelta;
    }
    for (Button& button : buttons) button.NextFrame();
    for (Button& button : mouse) button.NextFrame();
    for (Button& key : keys) key.NextFrame();
    typing.clear();
    _closed.clear();
    wheel = Input::MouseDelta = {};
    mouseCancelled = false;
}

// What the mouse held as a pointer, or as keys, is let go when it changes from one to the other.
void InputState::FollowCapture() {
    // The exchange comes first, so a request is used up even when focus or fingers forbid the
    // capture. A scene that stops asking thereby frees the pointer.
    bool wanted = std::exchange(captureWanted, false) && windowHasFocus && !Input::ByFinger;
    if (wanted == captured) return;
    captured = !captured;
    // Makes `MouseIsTouch` cancel the mouse's touch instead of ending it, so it does not pass for
    // a finished tap.
    mouseCancelled = true;
    for (Button& button : mouse) button.Set(false);
    for (Key key : {Key::MouseLeft, Key::MouseRight}) keys[static_cast<int>(key)].Set(false);
}

// While captured, the number is added to `MouseLeft`, so `MouseRight` has to follow it directly.
// The middle button then does nothing.
void InputState::TakeMouseButton(const InputEvent& event) {
    hasMouse = true;
    if (!captured)
        mouse[event.number].Set(event.down);
    else if (event.number < 2)
        keys[static_cast<int>(Key::MouseLeft) + event.number].Set(event.down);
    mouseCancelled |= event.phase == TouchPhase::Cancelled;
}

// The text field hears every press at once and in order, even those that wait for the next frame otherwise.
void InputState::TakeKey(InputEvent& event) {
    // An event that waits comes through here again in the next frame; `typed` keeps it from being
    // written twice.
    if (!event.down || event.typed) return;
    event.typed = true;
    auto held = [&](Key a, Key b) { return keys[static_cast<int>(a)].held || keys[static_cast<int>(b)].held; };
    typing.push_back({.kind = Typed::Press,
                      .key = event.printed,
                      .shift = held(Key::LeftShift, Key::RightShift),
                      .ctrl = held(Key::LeftCtrl, Key::RightCtrl)});
}

bool InputState::Take(InputEvent& event) {
    int64_t channel = inputstate::ChannelOf(event);
    switch (event.kind) {
    case InputEvent::Touch: return TakeTouch(event);
    case InputEvent::MouseMove:
        mouseAt = event.at;
        hasMouse = true;
        return true;
    case InputEvent::MouseMotion: Input::MouseDelta += event.at; return true;
    case InputEvent::MouseButton:
        TakeMouseButton(event);
        _closed.push_back(channel);
        return true;
    case InputEvent::Wheel: wheel += event.at; return true;
    case InputEvent::Key:
        // Repeats and presses told twice change nothing and leave the channel open.
        if (event.repeats || keys[event.number].held == event.down) return true;
        // The mouse keys, and whatever stands after them in `Key`, can be pressed only during a
        // capture.
        if (event.number >= static_cast<int>(Key::MouseLeft) && !captured) return true;
        keys[event.number].Set(event.down);
        _closed.push_back(channel);
        return true;
    case InputEvent::Text: typing.push_back({.kind = Typed::Text, .text = event.text}); return true;
    case InputEvent::Composing:
        typing.push_back({.kind = Typed::Composing, .text = event.text, .cursor = static_cast<int>(event.number)});
        return true;
    }
    return true;
}

bool InputState::TakeTouch(const InputEvent& event) {
    engine::Touch* touch = Finger(event.number);
    if (event.phase == TouchPhase::Began) {
        if (touch) return true; // told twice
        int id = FreeId();
        _fingers.push_back({event.number, id});
        touches.push_back(
            {.Id = id, .Position = event.at, .Pressure = event.pressure, .MaxPressure = event.maxPressure});
        _closed.push_back(inputstate::ChannelOf(event));
        return true;
    }
    // Movements and ends of a finger that is no longer known, as after a loss of focus, are
    // ignored.
    if (!touch) return true;
    touch->Pressure = event.pressure;
    if (event.phase == TouchPhase::Ended || event.phase == TouchPhase::Cancelled) {
        // A cancelled touch stays where it was, because `ReleaseAll` sends no position with it.
        if (event.phase == TouchPhase::Ended) MoveTouch(*touch, event.at);
        touch->Phase = event.phase;
        _closed.push_back(inputstate::ChannelOf(event));
    } else {
        MoveTouch(*touch, event.at);
    }
    return true;
}

// Adds up all movements of a frame: from 10 to 15 and back to 12 gives 5 - 3 = 2. A touch that has
// just begun keeps that phase.
void InputState::MoveTouch(engine::Touch& touch, Vec2 to) {
    if (to == touch.Position) return;
    touch.Delta += to - touch.Position;
    touch.Position = to;
    if (touch.Phase == TouchPhase::Stationary) touch.Phase = TouchPhase::Moved;
}

// The pointer leads into `touches` and is lost as soon as a touch is added or removed.
engine::Touch* InputState::Finger(int64_t source) {
    for (auto [number, id] : _fingers)
        if (number == source)
            for (engine::Touch& touch : touches)
                if (touch.Id == id) return &touch;
    return nullptr;
}

// Takes the smallest free number: with 0 and 2 in use it is 1. Fingers and the mouse share these
// ids.
int InputState::FreeId() const {
    int id = 0;
    while (std::any_of(touches.begin(), touches.end(), [&](const engine::Touch& touch) { return touch.Id == id; }))
        id++;
    return id;
}

// The held left mouse button is a touch, so that sticks work with a mouse.
void InputState::MouseIsTouch() {
    if (mouse[0].down && _mouseTouch < 0) {
        _mouseTouch = FreeId();
        touches.push_back({.Id = _mouseTouch, .Position = mouseAt, .FromMouse = true});
        // Leaves the new touch in its first phase for this whole frame.
        return;
    }
    for (engine::Touch& touch : touches) {
        if (!touch.FromMouse || touch.Id != _mouseTouch) continue;
        MoveTouch(touch, mouseAt);
        if (mouse[0].held) continue;
        touch.Phase = mouseCancelled ? TouchPhase::Cancelled : TouchPhase::Ended;
        _mouseTouch = -1;
    }
}

// The first finger that begins while none is followed becomes the mouse until it ends. Others that
// are already down do not take over when it lifts.
void InputState::FingerIsMouse() {
    const engine::Touch* finger = nullptr;
    for (const engine::Touch& touch : touches)
        if (!finger && !touch.FromMouse &&
            (_mouseFinger < 0 ? touch.Phase == TouchPhase::Began : touch.Id == _mouseFinger))
            finger = &touch;
    bool held = finger && finger->Phase != TouchPhase::Ended && finger->Phase != TouchPhase::Cancelled;
    _mouseFinger = held ? finger->Id : -1;
    // Comes after `_mouseFinger` is set, so the finger is still followed while the setting is off.
    if (!Input::TouchesAreMouse) finger = nullptr, held = false;
    // A finger goes before the mouse. Without any mouse the position stays where the finger was
    // lifted.
    if (finger)
        Input::MousePosition = finger->Position;
    else if (hasMouse)
        Input::MousePosition = mouseAt;
    for (int i = 0; i < 3; i++) buttons[i].Set(mouse[i].held || (i == 0 && held));
    Input::Wheel = wheel.y;
}

// Releases go through the queue like other input, so the next frames show them as regular ends.
// Touches and mouse buttons are marked as cancelled, so that they do not count as taps.
void InputState::ReleaseAll() {
    for (auto [source, id] : _fingers)
        Feed({.kind = InputEvent::Touch, .phase = TouchPhase::Cancelled, .number = source});
    for (int i = 0; i < 3; i++)
        if (mouse[i].held) Feed({.kind = InputEvent::MouseButton, .phase = TouchPhase::Cancelled, .number = i});
    for (int i = 0; i < static_cast<int>(Key::Count); i++)
        if (keys[i].held) Feed({.kind = InputEvent::Key, .number = i});
}

} // namespace engine
