// Takes what the system tells the window: input goes to the game's feed, closing ends the game, F11 fills the screen,
// and components hear when it is minimised or loses the focus. It works while there is a window.
#include "engine/platform/WindowEvents.h"

#include "engine/core/App.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/input/InputFeed.h"
#include "engine/platform/Preferences.h"
#include "engine/render/Screen.h"

#include <SDL.h>

namespace engine::windowEvents {

constexpr const char* FullScreenKey = "FullScreen";

static void SetFullScreen(bool full) {
    if (SDL_SetWindowFullscreen(Screen::Window(), full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) == 0)
        Preferences::SetInt(FullScreenKey, full);
}

static bool TogglesFullScreen(const SDL_Event& event) {
    if (event.type != SDL_KEYDOWN || event.key.repeat) return false;
    const SDL_Keysym& key = event.key.keysym;
    return key.sym == SDLK_F11 || (key.sym == SDLK_RETURN && (key.mod & KMOD_ALT));
}

static void Hear(const SDL_WindowEvent& event) {
    switch (event.event) {
    case SDL_WINDOWEVENT_SHOWN:
        if (Preferences::Int(FullScreenKey) && !App::Options().isSized) SetFullScreen(true);
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_RESTORED:
        App::IsMinimised = Screen::SkipsDrawing = event.event == SDL_WINDOWEVENT_MINIMIZED;
        Tell::Paused(App::IsMinimised);
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
    case SDL_WINDOWEVENT_FOCUS_LOST: {
        bool focus = event.event == SDL_WINDOWEVENT_FOCUS_GAINED;
        InputFeed::Focus(focus);
        Tell::Focus(focus);
        break;
    }
    default: break;
    }
}

// Input methods open only while somebody types, beside the caret.
static void FollowTyping(Vec2 windowSize) {
    if (Input::IsTyping() != static_cast<bool>(SDL_IsTextInputActive()))
        Input::IsTyping() ? SDL_StartTextInput() : SDL_StopTextInput();
    if (!Input::IsTyping()) return;
    Rect caret = Input::Caret();
    Vec2 scale = windowSize / Screen::Size();
    SDL_Rect place{static_cast<int>(caret.x * scale.x),
                   static_cast<int>(windowSize.y - (caret.y + caret.height) * scale.y),
                   static_cast<int>(caret.width * scale.x) + 1, static_cast<int>(caret.height * scale.y) + 1};
    SDL_SetTextInputRect(&place);
}

// A pointer that is free again shows in the middle, where the player looks. By itself it would come out wherever the
// motion of the mouse has led it meanwhile, and the next click there would press what nobody meant.
static void FollowCapture(int width, int height) {
    bool captured = Input::IsPointerCaptured();
    if (captured == static_cast<bool>(SDL_GetRelativeMouseMode())) return;
    // Fingers need no pointer. Once it is free, its way to the middle would count as motion, and turn the view when the
    // battle takes it back at once.
    if (!captured && !Input::ByFinger && SDL_GetKeyboardFocus() == Screen::Window())
        SDL_WarpMouseInWindow(Screen::Window(), width / 2, height / 2);
    SDL_SetRelativeMouseMode(static_cast<SDL_bool>(captured));
}

static void Pump() {
    SDL_Window* window = Screen::Window();
    if (!window) return;
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    Vec2 windowSize(static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1)));
    bool isByWindow = false; // else the terminal or the system's shutdown ends the game, and neither is asked
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_QUIT) {
            if (!isByWindow || !MayClose || MayClose()) App::Quit();
        } else if (event.type == SDL_WINDOWEVENT) {
            isByWindow |= event.window.event == SDL_WINDOWEVENT_CLOSE; // comes right before
            Hear(event.window);
        } else if (TogglesFullScreen(event))
            SetFullScreen(!(SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN));
        else
            InputFeed::Take(event, windowSize, Screen::Size());
    }
    FollowTyping(windowSize);
    FollowCapture(width, height);
    if (App::KeepAwake == static_cast<bool>(SDL_IsScreenSaverEnabled()))
        App::KeepAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

static const Frame::Hook pump(Step::Input, &Pump, -10);

} // namespace engine::windowEvents
