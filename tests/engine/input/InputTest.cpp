/*
 * Feeds window events and raw input into InputFeed and checks what Input reports. SDL events go
 * through InputFeed::Take, which turns keys and positions into the engine's own; other tests call
 * InputFeed's functions directly. What is fed shows up once a frame has passed, so a test feeds,
 * runs app.Frames and then reads.
 */
#include "engine/core/Headless.h"
#include "engine/core/Time.h"
#include "engine/input/InputFeed.h"
#include "engine/ui/canvas/Canvas.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace {

using namespace engine;

TEST(InputState, TheWindowsEventsArrive) {
    Headless app;
    auto send = [&](const SDL_Event& event) {
        EXPECT_TRUE(InputFeed::Take(event, {640, 360}, {1280, 720}));
        app.Frames(1);
    };
    // The scancode, a key's place, decides the Key; the keysym, its print, goes to Typing(). Among
    // SDL's scancodes 0 comes after 9, so digits can't simply be counted up from 0.
    const std::pair<SDL_Keysym, Key> keys[] = {{{SDL_SCANCODE_Q, SDLK_a}, Key::Q}, // a French layout: by its place
                                               {{SDL_SCANCODE_W, 0x446}, Key::W},  // a Russian one
                                               {{SDL_SCANCODE_9}, Key::Digit9},        {{SDL_SCANCODE_0}, Key::Digit0},
                                               {{SDL_SCANCODE_KP_9}, Key::Numpad9},    {{SDL_SCANCODE_F12}, Key::F12},
                                               {{SDL_SCANCODE_LSHIFT}, Key::LeftShift}};
    for (auto [pressed, meant] : keys) {
        send({.key = {.type = SDL_KEYDOWN, .keysym = pressed}});
        EXPECT_TRUE(Input::KeyDown(meant)) << SDL_GetScancodeName(pressed.scancode);
        if (meant == Key::Q) {
            EXPECT_EQ(Input::Typing()[0].key, Key::A); // text fields go by the print
        }
    }

    send({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_RIGHT, .x = 100, .y = 60}});
    EXPECT_TRUE(Input::MouseDown(1));
    // The window is 640x360 and the picture 1280x720, so positions double, and y counts from the
    // bottom: (100, 60) becomes (200, 720 - 120). A finger comes in shares of the window: 0.25 of
    // 1280 is 320, and 720 - 180 is 540.
    EXPECT_EQ(Input::MousePosition, Vec2(200, 600));
    send({.tfinger = {.type = SDL_FINGERDOWN, .x = 0.25f, .y = 0.25f}});
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].Position, Vec2(320, 540));
}

TEST(InputState, NothingGetsLostInASlowFrame) {
    Headless app;
    // Press and release arrive before one frame. The release, and the move before it, wait for the
    // next frame, or the press and its place would be lost. The second frame's Delta is then 50 -
    // 10 = 40.
    InputFeed::Key(Key::Space, true);
    InputFeed::Key(Key::Space, false);
    InputFeed::MouseMove({10, 10});
    InputFeed::MouseButton(0, true);
    InputFeed::MouseMove({50, 10});
    InputFeed::MouseButton(0, false);
    app.Frames(1);
    EXPECT_TRUE(Input::KeyDown(Key::Space) && Input::MouseDown(0));
    EXPECT_EQ(Input::MousePosition, Vec2(10, 10)); // where the press was
    ASSERT_EQ(Input::Touches().size(), 1u);        // sticks work with a mouse
    EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Began);
    app.Frames(1);
    EXPECT_TRUE(Input::KeyUp(Key::Space) && Input::MouseUp(0));
    EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Ended);
    EXPECT_EQ(Input::Touches()[0].Delta, Vec2(40, 0));
    float last = Time::Real;
    app.Frames(3);
    EXPECT_TRUE(Input::Touches().empty());
    EXPECT_EQ(Input::LastActivity, last);
}

TEST(InputState, TheFirstFingerIsTheMouseUntilSwitchedOff) {
    Headless app;
    InputFeed::Touch(5, TouchPhase::Began, {10, 20});
    InputFeed::Touch(6, TouchPhase::Began, {90, 20});
    app.Frames(1);
    EXPECT_TRUE(Input::MouseDown(0));
    EXPECT_EQ(Input::MousePosition, Vec2(10, 20));
    // The first finger is still down, so turning this off has to let go the mouse button it held.
    Input::TouchesAreMouse = false;
    app.Frames(1);
    EXPECT_FALSE(Input::MouseHeld(0));
    InputFeed::Focus(false);
    app.Frames(1);
    EXPECT_EQ(Input::Touches()[1].Phase, TouchPhase::Cancelled);
}

TEST(InputState, WithoutTheFocusThePointerIsFree) {
    Headless app;
    for (bool focus : {true, false, true}) {
        InputFeed::Focus(focus);
        Input::CapturePointer();
        app.Frames(1);
        EXPECT_EQ(Input::IsPointerCaptured(), focus);
    }
}

// As X11 tells it: with the pointer captured, a finger also presses the mouse's button, and then moves it.
TEST(InputState, AFingerFreesThePointerAndIsNoClick) {
    Headless app;
    auto frame = [&](std::initializer_list<SDL_Event> events) {
        for (const SDL_Event& event : events) InputFeed::Take(event, {640, 360}, {1280, 720});
        // Asked for before each frame, so a pointer that stays free below is kept free by the
        // finger.
        Input::CapturePointer();
        app.Frames(1);
    };
    frame({});
    ASSERT_TRUE(Input::IsPointerCaptured());
    frame({{.tfinger = {.type = SDL_FINGERDOWN, .timestamp = 1000, .fingerId = 3}},
           {.button = {.type = SDL_MOUSEBUTTONDOWN, .timestamp = 1000, .button = SDL_BUTTON_LEFT}}});
    EXPECT_FALSE(Input::KeyHeld(Key::MouseLeft));
    EXPECT_FALSE(Input::IsPointerCaptured());
    // Motion while the finger is down, or at the same timestamp as its lifting, counts as the
    // finger's. The one at 3000, 1400 ms later, passes for a real mouse and brings the capture
    // back.
    frame({{.motion = {.type = SDL_MOUSEMOTION, .timestamp = 1500, .xrel = 1}}});
    frame({{.tfinger = {.type = SDL_FINGERUP, .timestamp = 1600, .fingerId = 3}},
           {.motion = {.type = SDL_MOUSEMOTION, .timestamp = 1600, .xrel = -20}}});
    EXPECT_FALSE(Input::IsPointerCaptured());
    frame({{.motion = {.type = SDL_MOUSEMOTION, .timestamp = 3000, .xrel = 5}}});
    EXPECT_TRUE(Input::IsPointerCaptured());

    frame({{.tfinger = {.type = SDL_FINGERDOWN, .timestamp = 4000, .fingerId = 4}}});
    InputFeed::Focus(false); // another window takes the finger, and this one hears no more of it
    InputFeed::Focus(true);
    // Finger 4 was never lifted; unless losing the focus made it forgotten, this motion would
    // still count as its own.
    frame({{.motion = {.type = SDL_MOUSEMOTION, .timestamp = 5000, .xrel = 5}}});
    EXPECT_TRUE(Input::IsPointerCaptured());
}

TEST(InputState, TypingChoosesNoModes) {
    Headless app;
    InputFeed::Key(Key::D, true);
    InputFeed::Key(Key::Escape, true);
    app.Frames(1);
    EXPECT_EQ(Input::Axis("Horizontal"), 1);
    Ref<Object> field = Object::Create("Field");
    Input::StartTyping(*field->Add<Canvas>());
    // D is still down but steers nothing while a field takes the typing. Once the field is
    // destroyed, the axis is back at 1 without a new press.
    EXPECT_EQ(Input::Axis("Horizontal"), 0);
    EXPECT_FALSE(Input::KeyHeld(Key::D));
    EXPECT_TRUE(Input::KeyDown(Key::Escape));

    InputFeed::Text("a"); // in order, however fast somebody types
    InputFeed::Key(Key::Backspace, true);
    InputFeed::Key(Key::Backspace, false);
    InputFeed::Key(Key::Backspace, true);
    InputFeed::Text("b");
    app.Frames(1);
    std::string typed;
    // Both presses of Backspace come in one frame: Typing() lists them as they arrived and leaves
    // out the release between them.
    for (const Typed& one : Input::Typing()) typed += one.kind == Typed::Press ? "<" : one.text.Std();
    EXPECT_EQ(typed, "a<<b");
    field->DestroyNow();
    EXPECT_FALSE(Input::IsTyping());
    EXPECT_EQ(Input::Axis("Horizontal"), 1);
}

} // namespace
