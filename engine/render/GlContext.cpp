#include "engine/render/GlContext.h"

#include "base/Error.h"
#include "base/Log.h"
#include "engine/core/App.h"
#include "engine/platform/Device.h"
#include "engine/render/Gl.h"
#include "engine/render/Texture.h"

#include <SDL.h>
#define EGL_NO_X11 // its names would spread
#include <epoxy/egl.h>
#include <malloc.h>

#include <chrono>
#include <thread>

namespace engine {

namespace {

SDL_Window* glWindow = nullptr;
SDL_GLContext windowContext = nullptr;
EGLContext offscreenContext = EGL_NO_CONTEXT;
EGLDisplay offscreenDisplay = EGL_NO_DISPLAY;
int swapInterval = -1;

void LearnRenderer() {
    Gl::Ready = true;
    Gl::Forget();
    auto* renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    std::string_view name = renderer ? renderer : "";
    auto is = [&](std::string_view part) { return name.find(part) != name.npos; };
    Device::SoftwareRenderer = is("llvmpipe") || is("softpipe") || is("SWR") || is("Software");
    if (Device::SoftwareRenderer) {
        // It takes and frees megabytes each frame; given back to the system, they would be paged in anew every time.
        mallopt(M_TRIM_THRESHOLD, 128 << 20);
        mallopt(M_MMAP_THRESHOLD, 32 << 20);
    }
    Log::Info("Graphics: {}, OpenGL {}", name, reinterpret_cast<const char*>(glGetString(GL_VERSION)));
}

void ShowIcon() {
    Pixels icon = Pixels::Read((App::AssetFolder() / "art/textures/window_icon.png").string());
    auto row = [&](int y) { return icon.rgba.begin() + y * icon.width * 4; };
    for (int y = 0; y < icon.height / 2; y++) // SDL counts from the top
        std::swap_ranges(row(y), row(y + 1), row(icon.height - 1 - y));
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.rgba.data(), icon.width, icon.height, 32,
                                                              icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(glWindow, surface);
    SDL_FreeSurface(surface);
}

} // namespace

SDL_Window* GlContext::Window() { return glWindow; }

void GlContext::OpenWindow(int width, int height) {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw Error(std::string("There is no display: ") + SDL_GetError());
    if (!SDL_getenv("SDL_VIDEODRIVER") && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
        throw Error("There is no display"); // the library would draw unseen
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    glWindow = SDL_CreateWindow(Device::Product.CStr(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (glWindow) {
        ShowIcon();
        SDL_SetWindowMinimumSize(glWindow, 640, 360); // below, nobody could read or hit anything
        windowContext = SDL_GL_CreateContext(glWindow);
    }
    if (!windowContext) {
        std::string reason = SDL_GetError();
        CloseWindow();
        throw Error("OpenGL 3.3 is needed: " + reason);
    }
    swapInterval = -1;
    float dpi = 96;
    if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(glWindow), &dpi, nullptr, nullptr) == 0) Device::Dpi = dpi;
    LearnRenderer();
}

void GlContext::CloseWindow() {
    if (windowContext) {
        Gl::Ready = false;
        SDL_GL_DeleteContext(windowContext);
    }
    if (glWindow) SDL_DestroyWindow(glWindow);
    windowContext = nullptr;
    glWindow = nullptr;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void GlContext::OpenOffscreen() {
    if (offscreenContext == EGL_NO_CONTEXT) {
        offscreenDisplay = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        if (offscreenDisplay == EGL_NO_DISPLAY || !eglInitialize(offscreenDisplay, nullptr, nullptr))
            throw Error("Drawing without a display needs Mesa's surfaceless platform");
        static constexpr EGLint attributes[] = {
            EGL_CONTEXT_MAJOR_VERSION,           3,       EGL_CONTEXT_MINOR_VERSION, 3, EGL_CONTEXT_OPENGL_PROFILE_MASK,
            EGL_CONTEXT_OPENGL_CORE_PROFILE_BIT, EGL_NONE};
        eglBindAPI(EGL_OPENGL_API);
        offscreenContext = eglCreateContext(offscreenDisplay, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, attributes);
        if (offscreenContext == EGL_NO_CONTEXT) throw Error("OpenGL 3.3 is needed");
    }
    if (!eglMakeCurrent(offscreenDisplay, EGL_NO_SURFACE, EGL_NO_SURFACE, offscreenContext))
        throw Error("The graphics device is in use elsewhere");
    LearnRenderer();
}

void GlContext::Swap(bool waitForDisplay) {
    using Clock = std::chrono::steady_clock;
    static Clock::time_point earliest;
    if (swapInterval != waitForDisplay) SDL_GL_SetSwapInterval(swapInterval = waitForDisplay);
    SDL_GL_SwapWindow(glWindow);
    if (!waitForDisplay || App::Options().speed <= 0) return;
    // Remote and virtual displays let a game run as fast as it can. One that paces it is a tenth slower than this, so
    // nothing waits here, not even after a frame that came late.
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(glWindow), &mode);
    std::this_thread::sleep_until(earliest);
    earliest = std::max(earliest, Clock::now() - std::chrono::milliseconds(50)) +
               std::chrono::microseconds(900'000 / (mode.refresh_rate > 0 ? mode.refresh_rate : 60));
}

} // namespace engine
