/*
 * Holds the window's size and the targets for world and interface, and brings the finished picture
 * to the window. Open sets size and quality; CheckSize follows the window and tells listeners of a
 * new size. World and Picture hand out targets, which are replaced when their form no longer fits,
 * so a change of scale or samples takes effect at the next request. Present copies the picture to
 * the window and swaps.
 */
#include "engine/render/Screen.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/platform/Device.h"
#include "engine/render/Draw.h"
#include "engine/render/Gl.h"
#include "engine/render/GlContext.h"

#include <SDL.h>

namespace engine {

Event<> Screen::OnResized;

namespace {

int windowWidth = 1280, windowHeight = 720;
Vec2 toldSize;
TargetRef worldTarget, pictureTarget;

// At least one pixel, since windows can be made as small as that.
Vec2 ShareOfWindow(float scale) {
    // 1280 x 720 at a scale of 0.5 gives 640 x 360.
    return {std::max(1.f, std::round(static_cast<float>(windowWidth) * scale)),
            std::max(1.f, std::round(static_cast<float>(windowHeight) * scale))};
}

const TargetRef& Sized(TargetRef& target, float scale, TargetDepth depth) {
    Vec2 size = ShareOfWindow(scale);
    TargetForm form{static_cast<int>(size.x), static_cast<int>(size.y), depth, RGBA8,
                    depth == NoDepth ? 1 : Quality::Samples};
    // A new target becomes the draw target to be cleared, and stays so: callers set their own
    // after asking for one.
    if (!target || target->Form() != form) {
        target = Targets::Take(form);
        Draw::SetTarget(target);
        Draw::Clear({0, 0, 0, 1});
    }
    return target;
}

} // namespace

Vec2 Screen::Size() { return ShareOfWindow(Quality::ScreenScale); }
Vec2 Screen::WindowSize() { return ShareOfWindow(1); }
SDL_Window* Screen::Window() { return GlContext::Window(); }
bool Screen::HasGraphics() { return Gl::Draws; }

// With a window open, CheckSize puts the window's real size back.
void Screen::SetWindowSize(int width, int height) {
    windowWidth = std::clamp(width, 1, 16384);
    windowHeight = std::clamp(height, 1, 16384);
}

void Screen::Open() {
    const AppOptions& options = App::Options();
    SetWindowSize(options.width, options.height);
    // Reset before the context opens and read after it, to choose the quality below.
    Device::SoftwareRenderer = false;
    if (options.mode == AppMode::Windowed)
        GlContext::OpenWindow(options.width, options.height);
    else if (options.mode == AppMode::Offscreen)
        GlContext::OpenOffscreen();
    Gl::Draws = options.mode != AppMode::Headless;
    Quality::Level = Device::SoftwareRenderer ? 1 : 3;
    Quality::ShaderDetail = 400;
    Quality::Samples = Device::SoftwareRenderer || !Gl::Draws ? 1 : 4;
    Quality::CameraScale = Quality::ScreenScale = 1;
    // Needs `ScreenScale` set above. The first CheckSize then stays silent unless the size differs
    // from this one.
    toldSize = Size();
}

void Screen::Close() {
    Gl::Draws = false;
    Draw::SetTarget({});
    worldTarget = pictureTarget = {};
    Targets::Clear();
    if (Window()) GlContext::CloseWindow();
}

void Screen::CheckSize() {
    if (SDL_Window* window = Window()) {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        // A size of 0 is passed over, and the last one stays.
        if (width > 0 && height > 0) SetWindowSize(width, height);
    }
    if (toldSize == Size()) return;
    toldSize = Size();
    OnResized();
}

// World and interface share one target when nothing has to happen between them.
TargetRef Screen::World() {
    if (Quality::CameraScale == Quality::ScreenScale && !SmoothsPicture()) return Picture();
    return Sized(worldTarget, Quality::CameraScale, Depth24);
}

TargetRef Screen::Picture() {
    bool shared = Quality::CameraScale == Quality::ScreenScale && !SmoothsPicture();
    // The picture serves as the world's target too, with a depth buffer, so the separate one is
    // let go.
    if (shared) worldTarget = {};
    return Sized(pictureTarget, Quality::ScreenScale, shared ? Depth24 : NoDepth);
}

void Screen::Present() {
    if (!Gl::Draws || App::IsMinimised) return;
    if (Window()) {
        TargetRef picture = Picture();
        Gl::UseFramebuffer(0, windowWidth, windowHeight);
        // Bound past Gl, whose notion of what is bound is therefore dropped by Forget below.
        glBindFramebuffer(GL_READ_FRAMEBUFFER, picture->Framebuffer());
        glBlitFramebuffer(0, 0, picture->Width(), picture->Height(), 0, 0, windowWidth, windowHeight,
                          GL_COLOR_BUFFER_BIT, picture->Size() == WindowSize() ? GL_NEAREST : GL_LINEAR);
        Gl::Forget();
        GlContext::Swap(Quality::VSync);
    } else {
        // Without a window there is nothing to swap; this sends the commands off.
        glFlush();
    }
    Targets::Trim();
}

void Screen::Finish() {
    if (Gl::Draws) glFinish();
}

Pixels Screen::Capture() {
    TargetRef picture = Picture();
    if (picture->Size() == WindowSize()) return picture->Read();
    TargetRef large = Targets::Take({windowWidth, windowHeight});
    // The copy needs a target of its own, so the present one is noted and put back.
    TargetRef before = Draw::Target();
    Draw::Copy(picture, large);
    Draw::SetTarget(before);
    return large->Read();
}

} // namespace engine
