// The picture that the player sees: its size, the window that shows it, and how much work may go into it. The world is
// drawn at `Quality::CameraScale` of the window's size, the interface at `ScreenScale`; pointer positions, conversions
// and `Screen::Size()` count in the latter.
#pragma once

#include "base/Event.h"
#include "engine/render/Target.h"

struct SDL_Window;

namespace engine {

struct Quality {
    static inline int Level = 3;          // 0 to 3; at first 1 with a software renderer
    static inline int ShaderDetail = 400; // shaders leave out what costs more: 150, 300, 400
    static inline int ShadowFit = 0;      // only kept
    static inline bool VSync = true;
    static inline float CameraScale = 1, ScreenScale = 1;
    static inline int Samples = 1; // of each pixel's edges; with 1, levels 1 to 3 smooth the finished picture instead
};

class Screen {
public:
    static Vec2 Size();       // pixels of the interface
    static Vec2 WindowSize(); // pixels of the window, or of the picture without one
    static float Aspect() { return WindowSize().x / WindowSize().y; }
    static Event<> OnResized; // at the beginning of a frame, after the window or a scale of `Quality` changed

    static void SetWindowSize(int width, int height);
    static SDL_Window* Window();             // none off-screen and headless
    static inline bool SkipsDrawing = false; // nobody will see this frame; all but its pixels goes as ever
    static bool HasGraphics();               // false when headless: drawing calls do nothing then

    static TargetRef World();   // what cameras without a target of their own draw into
    static TargetRef Picture(); // the finished picture; until this frame draws, that of the last one
    static Pixels Capture();    // the same in memory, in the window's size
    static void Finish();       // waits until everything is drawn, to measure it

private:
    friend class Compositor;
    static bool SmoothsPicture() { return Quality::Samples <= 1 && Quality::Level >= 1; }
    static void Open();
    static void Close();
    static void CheckSize();
    static void Present();
};

} // namespace engine
