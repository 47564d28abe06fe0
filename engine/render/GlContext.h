// The graphics device: a window with a context, or a context without any display. A process keeps the off-screen one
// for good, since tests start the application many times. Only for this folder.
#pragma once

struct SDL_Window;

namespace engine {

class GlContext {
public:
    // These throw Error with the reason. They set `Device::SoftwareRenderer`.
    static void OpenWindow(int width, int height);
    static void OpenOffscreen();
    static void CloseWindow();
    static SDL_Window* Window();
    static void Swap(bool waitForDisplay);
};

} // namespace engine
