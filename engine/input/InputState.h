// Inside of Input: turns what was fed into the state of one frame.
#pragma once

#include "engine/input/InputFeed.h"

namespace engine {

// One fed event. `typed` marks a key press that the focused text field has already seen.
struct InputEvent {
    enum Kind : uint8_t { Touch, MouseMove, MouseMotion, MouseButton, Wheel, Key, Text, Composing };
    Kind kind;
    bool down = false, repeats = false, typed = false;
    TouchPhase phase = TouchPhase::Began;
    int64_t number = 0; // finger, button or key
    Vec2 at;            // position, counts or notches
    float pressure = 1, maxPressure = 1;
    String text = "";
    engine::Key printed = engine::Key::None;
};

class InputState {
public:
    struct Button {
        bool held = false, down = false, up = false;
        void Set(bool on) {
            if (on == held) return;
            held = on;
            (on ? down : up) = true;
        }
        void NextFrame() { down = up = false; }
    };

    void TakeFeed(); // step 1
    void Feed(InputEvent event) { _queue.push_back(std::move(event)); }
    bool IsIdle() const { return _queue.empty(); }
    void ReleaseAll();

    std::vector<engine::Touch> touches;
    std::vector<Typed> typing;
    Button buttons[3]; // of the mouse or the first finger
    Button mouse[3];   // of the mouse alone
    Button keys[static_cast<int>(Key::Count)];
    Vec2 mouseAt; // of the mouse alone
    Vec2 wheel;
    bool hasMouse = false;       // it has been seen
    bool mouseCancelled = false; // its buttons went up because the window lost the focus, or the pointer was captured
    bool captured = false, captureWanted = false;
    bool windowHasFocus = true; // without it the pointer belongs to other windows

    static InputState& Now();

private:
    void NextFrame();
    void FollowCapture();
    bool Take(InputEvent& event); // false: not before the next frame
    bool TakeTouch(const InputEvent& event);
    void TakeMouseButton(const InputEvent& event);
    void TakeKey(InputEvent& event);
    void MoveTouch(engine::Touch& touch, Vec2 to);
    engine::Touch* Finger(int64_t source);
    int FreeId() const;
    void MouseIsTouch();
    void FingerIsMouse();

    std::vector<InputEvent> _queue, _taking;
    std::vector<int64_t> _closed;                  // what went down or up in this frame, and so waits for the next
    std::vector<std::pair<int64_t, int>> _fingers; // number at the source, id of the touch
    int _mouseFinger = -1;                         // the touch that moves the mouse
    int _mouseTouch = -1;                          // the touch that the mouse makes
};

} // namespace engine
