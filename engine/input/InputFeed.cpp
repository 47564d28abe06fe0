/*
 * Turns window events and direct calls into `InputEvent`s and hands them to `InputState`, which
 * takes them in its next frame. `Take` translates SDL's coordinates, button numbers and scancodes,
 * then calls the same entry points that the driver and tests use, so the range checks there hold
 * for all of them. Beside that it keeps a list of the fingers that are down and the time of the
 * last touch, to tell a real mouse from the echo of a finger. A change of focus is the exception
 * to the queue: the flag is set at once, and losing it feeds the releases.
 */
#include "engine/input/InputFeed.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/input/InputState.h"

#include <SDL2/SDL.h>

#include <unordered_map>

namespace engine {

namespace sdlinput {
static std::vector<SDL_FingerID> fingers; // that are down
}

void InputFeed::Touch(int64_t finger, TouchPhase phase, Vec2 position, float pressure, float maxPressure) {
    InputState::Now().Feed({.kind = InputEvent::Touch,
                            .phase = phase,
                            .number = finger,
                            .at = position,
                            .pressure = pressure,
                            .maxPressure = maxPressure});
}
void InputFeed::MouseMove(Vec2 position) { InputState::Now().Feed({.kind = InputEvent::MouseMove, .at = position}); }
void InputFeed::MouseMotion(Vec2 counts) { InputState::Now().Feed({.kind = InputEvent::MouseMotion, .at = counts}); }
void InputFeed::MouseButton(int button, bool down) {
    // The number later indexes the array of mouse buttons, so anything else has to stop here.
    if (button < 0 || button > 2) return;
    InputState::Now().Feed({.kind = InputEvent::MouseButton, .down = down, .number = button});
}
void InputFeed::Wheel(float notches, float sideways) {
    InputState::Now().Feed({.kind = InputEvent::Wheel, .at = {sideways, notches}});
}
// `key` goes by the place on the keyboard, `printed` by the letter. On a German layout the key at
// the place of the American Y comes as `Key::Y` with `Key::Z` printed. Without a letter of its
// own, `printed` falls back to `key`.
void InputFeed::Key(engine::Key key, bool down, bool repeats, engine::Key printed) {
    // Scancodes that `KeyOf` does not know arrive as `None` and end here; the check also keeps the
    // later index into `keys` in range.
    if (key <= engine::Key::None || key >= engine::Key::Count) return;
    InputState::Now().Feed({.kind = InputEvent::Key,
                            .down = down,
                            .repeats = repeats,
                            .number = static_cast<int64_t>(key),
                            .printed = printed == engine::Key::None ? key : printed});
}
void InputFeed::Text(String text) { InputState::Now().Feed({.kind = InputEvent::Text, .text = std::move(text)}); }
void InputFeed::Composing(String text, int cursor) {
    InputState::Now().Feed({.kind = InputEvent::Composing, .number = cursor, .text = std::move(text)});
}
// The flag alone ends a capture at the next frame, since `FollowCapture` asks for it. Whatever is
// held is released through the queue.
void InputFeed::Focus(bool focus) {
    InputState::Now().windowHasFocus = focus;
    if (focus) return;
    InputState::Now().ReleaseAll();
    // A finger left in this list would keep `FollowMouse` from ever noticing the mouse again.
    sdlinput::fingers.clear(); // the window may never hear of their end
}
bool InputFeed::IsEmpty() { return InputState::Now().IsIdle(); }

// ---- from the window

namespace sdlinput {

// Goes by scancode, the physical place of the key, so that controls keep their position on any
// layout.
static Key KeyOf(SDL_Scancode code) {
    // Shifts a code by its distance from the start of its run: `SDL_SCANCODE_C` is 2 after
    // `SDL_SCANCODE_A` and becomes `Key::A` + 2. This needs the keys in `Key` to stand in the same
    // unbroken order as SDL's.
    auto run = [code](SDL_Scancode first, SDL_Scancode last, Key to) {
        return code >= first && code <= last ? static_cast<Key>(static_cast<int>(to) + code - first) : Key::None;
    };
    // The runs do not overlap, so at most one of the four results is not `None`. SDL puts 0 after
    // 9, on the keypad too, so both zeros are in the table below.
    for (Key key :
         {run(SDL_SCANCODE_A, SDL_SCANCODE_Z, Key::A), run(SDL_SCANCODE_1, SDL_SCANCODE_9, Key::Digit1),
          run(SDL_SCANCODE_F1, SDL_SCANCODE_F12, Key::F1), run(SDL_SCANCODE_KP_1, SDL_SCANCODE_KP_9, Key::Numpad1)})
        if (key != Key::None) return key;
    // Built at the first call and kept. Two codes may share a key: the back button of Android acts
    // as Escape, so whatever listens for one hears the other.
    static const std::unordered_map<int, Key> others = {{SDL_SCANCODE_0, Key::Digit0},
                                                        {SDL_SCANCODE_SPACE, Key::Space},
                                                        {SDL_SCANCODE_KP_0, Key::Numpad0},
                                                        {SDL_SCANCODE_KP_PERIOD, Key::NumpadPoint},
                                                        {SDL_SCANCODE_KP_PLUS, Key::NumpadPlus},
                                                        {SDL_SCANCODE_KP_MINUS, Key::NumpadMinus},
                                                        {SDL_SCANCODE_KP_MULTIPLY, Key::NumpadTimes},
                                                        {SDL_SCANCODE_KP_DIVIDE, Key::NumpadDivide},
                                                        {SDL_SCANCODE_KP_ENTER, Key::NumpadEnter},
                                                        {SDL_SCANCODE_MINUS, Key::Minus},
                                                        {SDL_SCANCODE_EQUALS, Key::Equals},
                                                        {SDL_SCANCODE_COMMA, Key::Comma},
                                                        {SDL_SCANCODE_PERIOD, Key::Period},
                                                        {SDL_SCANCODE_SLASH, Key::Slash},
                                                        {SDL_SCANCODE_SEMICOLON, Key::Semicolon},
                                                        {SDL_SCANCODE_APOSTROPHE, Key::Quote},
                                                        {SDL_SCANCODE_GRAVE, Key::Backquote},
                                                        {SDL_SCANCODE_BACKSLASH, Key::Backslash},
                                                        {SDL_SCANCODE_LEFTBRACKET, Key::LeftBracket},
                                                        {SDL_SCANCODE_RIGHTBRACKET, Key::RightBracket},
                                                        {SDL_SCANCODE_ESCAPE, Key::Escape},
                                                        {SDL_SCANCODE_AC_BACK, Key::Escape},
                                                        {SDL_SCANCODE_RETURN, Key::Enter},
                                                        {SDL_SCANCODE_TAB, Key::Tab},
                                                        {SDL_SCANCODE_BACKSPACE, Key::Backspace},
                                                        {SDL_SCANCODE_INSERT, Key::Insert},
                                                        {SDL_SCANCODE_DELETE, Key::Delete},
                                                        {SDL_SCANCODE_HOME, Key::Home},
                                                        {SDL_SCANCODE_END, Key::End},
                                                        {SDL_SCANCODE_PAGEUP, Key::PageUp},
                                                        {SDL_SCANCODE_PAGEDOWN, Key::PageDown},
                                                        {SDL_SCANCODE_UP, Key::Up},
                                                        {SDL_SCANCODE_DOWN, Key::Down},
                                                        {SDL_SCANCODE_LEFT, Key::Left},
                                                        {SDL_SCANCODE_RIGHT, Key::Right},
                                                        {SDL_SCANCODE_LSHIFT, Key::LeftShift},
                                                        {SDL_SCANCODE_RSHIFT, Key::RightShift},
                                                        {SDL_SCANCODE_LCTRL, Key::LeftCtrl},
                                                        {SDL_SCANCODE_RCTRL, Key::RightCtrl},
                                                        {SDL_SCANCODE_LALT, Key::LeftAlt},
                                                        {SDL_SCANCODE_RALT, Key::RightAlt},
                                                        {SDL_SCANCODE_CAPSLOCK, Key::CapsLock},
                                                        {SDL_SCANCODE_MENU, Key::Menu},
                                                        {SDL_SCANCODE_PAUSE, Key::Pause},
                                                        {SDL_SCANCODE_PRINTSCREEN, Key::PrintScreen}};
    auto found = others.find(code);
    return found == others.end() ? Key::None : found->second;
}

// SDL's codes for letters are the lower-case ASCII characters, also while Shift is held. Anything
// else gives `None`, and `InputFeed::Key` then uses the key's place.
static Key LetterOf(SDL_Keycode code) {
    return code >= SDLK_a && code <= SDLK_z ? static_cast<Key>(static_cast<int>(Key::A) + code - SDLK_a) : Key::None;
}

// X11 moves the mouse with a finger, too, and presses its button while the pointer is captured.
static Uint32 lastTouch = 0; // milliseconds
static const AppPart fingersPart(
    "fingers", [] { fingers.clear(); }, [] {});

// Runs for every finger event before it is fed on. Erasing first keeps one entry per finger
// however often it moves, and makes lifting it the same path without the last step.
static void FollowFinger(const SDL_TouchFingerEvent& event) {
    lastTouch = event.timestamp;
    std::erase(fingers, event.fingerId);
    if (event.type == SDL_FINGERUP) return;
    fingers.push_back(event.fingerId);
    Input::ByFinger = true;
}

// A mouse movement counts as a real mouse when no finger is down and the last touch is more than
// `Echo` ago: 150 ms after it the movement is ignored, at 201 ms it ends `ByFinger`. The unsigned
// difference stays right when SDL's counter wraps round.
static void FollowMouse(const SDL_MouseMotionEvent& event) {
    constexpr Uint32 Echo = 200; // milliseconds
    if (fingers.empty() && event.timestamp - lastTouch > Echo) Input::ByFinger = false;
}

} // namespace sdlinput

bool InputFeed::Take(const SDL_Event& event, Vec2 windowSize, Vec2 screenSize) {
    // SDL counts y from the top, the engine from the bottom. In a window of 800 x 600 with a
    // screen of 1600 x 1200, the point (200, 150) becomes (200, 450), then (0.25, 0.75), then
    // (400, 900).
    auto toScreen = [&](float x, float y) { return Vec2(x, windowSize.y - y) / windowSize * screenSize; };
    auto finger = [&](TouchPhase phase) {
        const SDL_TouchFingerEvent& f = event.tfinger;
        sdlinput::FollowFinger(f);
        // Finger positions come as fractions of the window, so flipping y and scaling is enough. A
        // device that reports no pressure sends 0, which counts as a full press.
        Touch(f.fingerId, phase, Vec2(f.x, 1 - f.y) * screenSize, f.pressure > 0 ? f.pressure : 1);
        return true;
    };
    switch (event.type) {
    case SDL_FINGERDOWN: return finger(TouchPhase::Began);
    case SDL_FINGERMOTION: return finger(TouchPhase::Moved);
    case SDL_FINGERUP: return finger(TouchPhase::Ended);
    case SDL_MOUSEMOTION:
        // SDL makes mouse events out of touches as well; taking both would count one finger twice.
        if (event.motion.which == SDL_TOUCH_MOUSEID) return true; // the finger itself comes too
        MouseMove(toScreen(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
        // Position and movement go separately, because the counts still come when a captured
        // pointer has no useful position. SDL's y grows downwards, hence the minus.
        MouseMotion({static_cast<float>(event.motion.xrel), static_cast<float>(-event.motion.yrel)});
        sdlinput::FollowMouse(event.motion);
        return true;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
        if (event.button.which == SDL_TOUCH_MOUSEID) return true;
        // During a capture the buttons are keys, so the press that a finger causes would otherwise
        // arrive as `MouseLeft`.
        if (Input::IsPointerCaptured() && !sdlinput::fingers.empty()) return true;
        // The position goes ahead of the button, so that a click lands where it was made even if
        // no movement was reported before.
        MouseMove(toScreen(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
        // SDL numbers left 1, middle 2 and right 3; here right is 1 and middle 2.
        int button = event.button.button == SDL_BUTTON_LEFT ? 0 : event.button.button == SDL_BUTTON_RIGHT ? 1 : 2;
        // Side buttons have numbers above the right one and are dropped; the line above would have
        // made them the middle button.
        if (event.button.button <= SDL_BUTTON_RIGHT) MouseButton(button, event.type == SDL_MOUSEBUTTONDOWN);
        return true;
    }
    case SDL_MOUSEWHEEL: Wheel(event.wheel.preciseY, event.wheel.preciseX); return true;
    case SDL_KEYDOWN:
        // The press is reported as taken but not fed. The release of Tab still comes through and
        // changes nothing, as the key is not held.
        if (event.key.keysym.scancode == SDL_SCANCODE_TAB && (event.key.keysym.mod & KMOD_ALT))
            return true; // to another window
        [[fallthrough]];
    case SDL_KEYUP:
        // Held keys send further presses marked as repeats; these reach text fields but do not
        // press the key again.
        Key(sdlinput::KeyOf(event.key.keysym.scancode), event.type == SDL_KEYDOWN, event.key.repeat,
            sdlinput::LetterOf(event.key.keysym.sym));
        return true;
    case SDL_TEXTINPUT: Text(event.text.text); return true;
    case SDL_TEXTEDITING: Composing(event.edit.text, event.edit.start); return true;
    default: return false;
    }
}

} // namespace engine
