// Touches, mouse, keys and axes as they stand in this frame. They are fixed in its first step and change only with the
// next one. What lies under a finger is told by pointer events (engine/ui/canvas/PointerEvents.h); raw touches ignore
// it.
#pragma once

#include "base/Event.h"
#include "base/String.h"
#include "base/Vec.h"
#include "engine/input/Keys.h"

namespace engine {

class Component;
class Object;

ENUM_HERE(TouchPhase, Began, Moved, Stationary, Ended, Cancelled)

// A finger, or the held left mouse button. An id is free again once its touch has ended.
struct Touch {
    int Id = 0;
    Vec2 Position; // pixels of `Screen::Size()` from the lower left
    Vec2 Delta;    // since the frame before
    float DeltaTime = 0;
    TouchPhase Phase = TouchPhase::Began;
    float Pressure = 1, MaxPressure = 1;
    bool FromMouse = false;
};

// What happened to the focused text field, in order: text came, a key that edits was pressed or repeats, or an input
// method shows what it is composing.
struct Typed {
    enum Kind { Text, Press, Composing };
    Kind kind;
    String text = "";
    Key key = Key::None;
    bool shift = false, ctrl = false;
    int cursor = 0; // in the composed text, in characters
};

class Input {
public:
    static const std::vector<Touch>& Touches();

    static inline Vec2 MousePosition;
    static inline float Wheel = 0;             // notches; up is positive
    static inline bool TouchesAreMouse = true; // the first finger also moves the mouse and presses its button
    static bool MouseHeld(int button);         // 0 left, 1 right, 2 middle
    static bool MouseDown(int button);         // went down in this frame
    static bool MouseUp(int button);

    // Keys are not used up: whoever asks sees Escape. While a text field has the focus, letters, digits and the space
    // bar count as not pressed, and axes are 0.
    static bool KeyHeld(Key key);
    static bool KeyDown(Key key);
    static bool KeyUp(Key key);

    // "Horizontal", "Vertical" and others of assets/config/input.json, -1 to 1 without smoothing; the wheel goes
    // further.
    static float Axis(std::string_view name);
    // The same bindings as buttons: one of the positive keys went down in this frame, is held, went up.
    static bool Pressed(std::string_view name);
    static bool Held(std::string_view name);
    static bool Released(std::string_view name);
    static Key KeyOf(std::string_view name); // the first positive one, to show it to the player

    // Hides the pointer for the next frame: the mouse then makes neither touches nor pointer events, and its buttons
    // are the keys `MouseLeft` and `MouseRight`. Ask in every frame, so that no scene can leave it stuck.
    static void CapturePointer(); // not while fingers play
    static bool IsPointerCaptured();
    static inline Vec2 MouseDelta; // counts of the device in this frame; right and up are positive

    // Whoever sits at the window uses fingers: set by a touch, until the mouse moves. Keys then need no captions.
    static inline bool ByFinger = false;

    static inline float LastActivity = 0; // real time of the last input of any kind

    // Whether the interface takes what this pointer does. Without touches it is the mouse.
    static bool IsOverUi(int id = 0);

    // Gives the focus to an object, or takes it from all. Its `ISelect` components hear it.
    static void Select(const Ref<Object>& object);
    static Ref<Object> Selected();

    // For text fields: from now on typing goes to this one, until it stops or is gone. The caret's place on the screen
    // is where input methods open their window.
    static void StartTyping(const Component& field, Rect caret = {});
    static void StopTyping(const Component& field);
    static bool IsTyping();
    static Rect Caret();
    static const std::vector<Typed>& Typing(); // of this frame
};

} // namespace engine
