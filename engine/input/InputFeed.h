// Where input comes in: the window, the driver and tests put events here, and the next frame takes them in its first
// step. Nothing gets lost when a frame is slow: a press and its release in between come in two frames.
#pragma once

#include "engine/input/Input.h"

union SDL_Event;

namespace engine {

class InputFeed {
public:
    // `finger` is any number that its source uses for it.
    static void Touch(int64_t finger, TouchPhase phase, Vec2 position, float pressure = 1, float maxPressure = 1);
    static void MouseMove(Vec2 position);
    static void MouseMotion(Vec2 counts); // of the device, also while the pointer is captured; up is positive
    static void MouseButton(int button, bool down);
    static void Wheel(float notches, float sideways = 0);
    // `printed`: the letter that it writes, where the layout has moved it. Text fields go by that.
    static void Key(engine::Key key, bool down, bool repeats = false, engine::Key printed = engine::Key::None);
    static void Text(String text);
    static void Composing(String text, int cursor); // empty when it is over
    static void Focus(bool focus); // of the window: without it nothing is held, and no pointer captured

    // Translates an event of the window, whose size is given in its own units. False when it is no input.
    static bool Take(const SDL_Event& event, Vec2 windowSize, Vec2 screenSize);

    static bool IsEmpty(); // everything was taken
};

} // namespace engine
