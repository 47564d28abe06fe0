/*
 * Keeps a list of named windows and draws the open ones through Dear ImGui. Draw, hooked into the
 * frame, handles F1, starts ImGui when it is first needed, feeds it the input, draws world lines
 * and windows, and renders them to the screen's picture. It then tells DebugShield which input
 * ImGui wants, which also decides what FeedInput passes on in the next frame. World lines last for
 * one frame, while windows stay until they are removed.
 */
#include "engine/debug/DebugWindows.h"

#include "base/Log.h"
#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/debug/DebugShield.h"
#include "engine/input/Clipboard.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Draw.h"
#include "engine/render/Screen.h"

#include <imgui/backends/imgui_impl_opengl3.h>
#include <imgui/imgui.h>
#include <imgui/imgui_internal.h>

namespace engine {

namespace debug {

struct Window {
    String name;
    std::function<void()> draw;
    bool open = false;
    String failure; // what it threw when it was last drawn
};
static std::vector<Window>& Windows() {
    // Made at the first call, so the list exists whichever file's static objects are constructed
    // first.
    static std::vector<Window> windows; // built-in ones register before main
    return windows;
}

// The pointer leads into the vector, so it holds only until a window is added or removed.
static Window* Named(const String& name) {
    auto found = std::ranges::find(Windows(), name, &Window::name);
    return found == Windows().end() ? nullptr : &*found;
}

struct WorldLine {
    Vec3 a, b;
    Colour colour;
};
static std::vector<WorldLine> lines;
static bool shown = false;
static ImGuiContext* context = nullptr;

static void StartImGui() {
    IMGUI_CHECKVERSION();
    context = ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    // Without an ini file ImGui stores no layout on disk, so positions and sizes last as long as
    // the context.
    io.IniFilename = nullptr;
    io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
    constexpr std::pair<ImGuiKey, Key> keys[] = {{ImGuiKey_Tab, Key::Tab},
                                                 {ImGuiKey_LeftArrow, Key::Left},
                                                 {ImGuiKey_RightArrow, Key::Right},
                                                 {ImGuiKey_UpArrow, Key::Up},
                                                 {ImGuiKey_DownArrow, Key::Down},
                                                 {ImGuiKey_PageUp, Key::PageUp},
                                                 {ImGuiKey_PageDown, Key::PageDown},
                                                 {ImGuiKey_Home, Key::Home},
                                                 {ImGuiKey_End, Key::End},
                                                 {ImGuiKey_Delete, Key::Delete},
                                                 {ImGuiKey_Backspace, Key::Backspace},
                                                 {ImGuiKey_Enter, Key::Enter},
                                                 {ImGuiKey_Escape, Key::Escape},
                                                 {ImGuiKey_A, Key::A},
                                                 {ImGuiKey_C, Key::C},
                                                 {ImGuiKey_V, Key::V},
                                                 {ImGuiKey_X, Key::X},
                                                 {ImGuiKey_Z, Key::Z}};
    // Tells ImGui which engine key number stands for each of its own keys, so FeedInput can index
    // KeysDown by Key.
    for (auto [imgui, key] : keys) io.KeyMap[imgui] = static_cast<int>(key);
    io.GetClipboardTextFn = [](void*) {
        // ImGui receives a bare pointer, so the text must outlive this call. It stays valid until
        // the clipboard is read again.
        static String text;
        text = Clipboard::Text();
        return text.CStr();
    };
    io.SetClipboardTextFn = [](void*, const char* text) { Clipboard::SetText(text); };
    ImGui::StyleColorsDark();
    ImGui::GetStyle().WindowRounding = 4;
    ImGui_ImplOpenGL3_Init("#version 330");
}

static void StopImGui() {
    if (!context) return;
    // The backend goes first because it needs the context. The exchange leaves `context` null, so
    // a later Draw can start ImGui afresh.
    ImGui_ImplOpenGL3_Shutdown();
    ImGui::DestroyContext(std::exchange(context, nullptr));
    shown = false;
    lines.clear();
}

static void FeedInput(ImGuiIO& io) {
    Vec2 size = Screen::Size();
    io.DisplaySize = {size.x, size.y};
    // ImGui demands a time step above zero, so a frame in which no time passed counts as 0.1 ms.
    io.DeltaTime = std::max(Time::RealDelta, 1e-4f);
    // Input measures y from the bottom and ImGui from the top: with a height of 1080, y = 1000
    // becomes 80.
    io.MousePos = {Input::MousePosition.x, size.y - Input::MousePosition.y};
    for (int button = 0; button < 3; button++)
        io.MouseDown[button] = Input::MouseHeld(button) || Input::MouseDown(button);
    io.MouseWheel += Input::Wheel;
    // These keys are written anew in each frame, so a press added from the typed events below ends
    // in the next frame unless the key is held.
    for (int key = 1; key < static_cast<int>(Key::Count); key++)
        io.KeysDown[key] = Input::KeyHeld(static_cast<Key>(key));
    io.KeyCtrl = Input::KeyHeld(Key::LeftCtrl) || Input::KeyHeld(Key::RightCtrl);
    io.KeyShift = Input::KeyHeld(Key::LeftShift) || Input::KeyHeld(Key::RightShift);
    if (!DebugShield::IsTyping()) return;
    for (const Typed& typed : Input::Typing()) {
        if (typed.kind == Typed::Text)
            io.AddInputCharactersUTF8(typed.text.CStr());
        else if (typed.kind == Typed::Press)
            io.KeysDown[static_cast<int>(typed.key)] = true;
    }
}

static void DrawLines() {
    Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    ImDrawList* list = ImGui::GetBackgroundDrawList();
    float height = Screen::Size().y;
    // A copy, because clipping moves the ends.
    for (WorldLine line : lines) {
        // Cut off what lies behind the camera.
        Mat4 toCamera = camera->WorldToCamera();
        // The camera looks along negative z, so a and b are depths in front of it. An end before
        // the near plane slides along the line onto it: with near = 1, a = -1 and b = 3 the factor
        // is (3 - 1) / (3 - -1) = 0.5, which puts line.a half way, at depth 1. Lines wholly before
        // the plane are skipped, so at most one end moves and the divisor is not zero.
        float a = -toCamera.Point(line.a).z, b = -toCamera.Point(line.b).z, near = camera->near;
        if (a < near && b < near) continue;
        if (a < near) line.a = line.b + (line.a - line.b) * ((b - near) / (b - a));
        if (b < near) line.b = line.a + (line.b - line.a) * ((a - near) / (a - b));
        Vec3 from = camera->WorldToScreen(line.a), to = camera->WorldToScreen(line.b);
        const Colour& c = line.colour;
        list->AddLine({from.x, height - from.y}, {to.x, height - to.y},
                      ImGui::ColorConvertFloat4ToU32({c.r, c.g, c.b, c.a}), 1.5f);
    }
}

// A window that failed half way left tables, trees and the like open, which would end the program.
static void CloseWhatIsOpen() {
    // A child window is a window of its own on ImGui's stack, so each is recovered and ended until
    // the current one is no child. That one is only recovered, because DrawWindows calls its End.
    while (ImGui::GetCurrentWindow()->Flags & ImGuiWindowFlags_ChildWindow) {
        ImGui::ErrorCheckEndWindowRecover(nullptr);
        ImGui::EndChild();
    }
    ImGui::ErrorCheckEndWindowRecover(nullptr);
}

static void DrawWindows() {
    if (ImGui::BeginMainMenuBar()) {
        for (Window& window : Windows()) ImGui::MenuItem(window.name.CStr(), nullptr, &window.open);
        ImGui::EndMainMenuBar();
    }
    Vec2 place(20, 40);
    for (size_t i = 0; i < Windows().size(); i++) { // a window may add or remove one
        // A copy, because the function may change the list and thereby move or destroy the entry
        // it was called from.
        Window window = Windows()[i];
        if (!window.open) continue;
        ImGui::SetNextWindowPos({place.x, place.y}, ImGuiCond_FirstUseEver);
        ImGui::SetNextWindowSize({400, 320}, ImGuiCond_FirstUseEver);
        place.x += 420;
        // Starting places run from left to right and then in a new row: at a width of 1280 they
        // are x = 20, 440 and 860, and since 1280 + 400 does not fit, the next is at 20 again, 330
        // lower. FirstUseEver leaves windows that already have a place alone.
        if (place.x + 400 > ImGui::GetIO().DisplaySize.x) place = {20, place.y + 330};
        bool open = true;
        String failure;
        // Begin returns false for a collapsed window. Its function is then not called and an
        // earlier failure is cleared, but End is due all the same.
        if (ImGui::Begin(window.name.CStr(), &open)) {
            try {
                window.draw();
            } catch (const std::exception& error) {
                CloseWhatIsOpen();
                ImGui::TextWrapped("%s", error.what());
                failure = error.what();
            }
        }
        ImGui::End();
        if (Window* drawn = Named(window.name)) { // unless it removed itself
            // `&=` closes the window if its close button was pressed and keeps it closed if its
            // own function closed it through Open.
            drawn->open &= open;
            drawn->failure = failure;
        }
    }
}

static void Draw() {
    if (!DebugWindows::Available() || !App::Draws()) return lines.clear();
    if (Input::KeyDown(Key::F1)) DebugWindows::Show(!shown);
    if (shown) {
        if (!context) StartImGui();
        // NewFrame works from the input it finds, so the feeding has to come first.
        FeedInput(ImGui::GetIO());
        ImGui_ImplOpenGL3_NewFrame();
        ImGui::NewFrame();
        DrawLines();
        DrawWindows();
        ImGui::Render();
        // Written with its namespace because plain Draw means this function here.
        engine::Draw::SetTarget(Screen::Picture());
        ImGui_ImplOpenGL3_RenderDrawData(ImGui::GetDrawData());
        DebugShield::Set(ImGui::GetIO().WantCaptureMouse, ImGui::GetIO().WantTextInput);
    }
    lines.clear();
}

static const Frame::Hook draw(Step::DebugWindows, &Draw);
static const AppPart part(
    "Debug windows", [] {}, &StopImGui, 10);

} // namespace debug

// Removing first keeps names unique, which Named relies on. A window that is replaced starts
// closed and without a failure, even if the old one was open.
void DebugWindows::Add(const String& name, std::function<void()> draw) {
    Remove(name);
    debug::Windows().push_back({.name = name, .draw = std::move(draw)});
}
void DebugWindows::Remove(const String& name) {
    std::erase_if(debug::Windows(), [&](const debug::Window& window) { return window.name == name; });
}
void DebugWindows::Line(Vec3 a, Vec3 b, Colour colour) {
    if (debug::shown) debug::lines.push_back({a, b, colour});
}

bool DebugWindows::Available() {
#ifdef KELDRATH_DEBUG
    return true;
#else
    return App::Options().developer;
#endif
}
bool DebugWindows::Shown() { return debug::shown; }
void DebugWindows::Show(bool shown) {
    // Asking to show them has no effect where they are not available. Hiding must also lower the
    // shield here, since Draw updates it only while they are shown and it would go on taking
    // presses.
    debug::shown = shown && Available();
    if (!debug::shown) DebugShield::Set(false, false);
}
void DebugWindows::Open(const String& name, bool open) {
    if (debug::Window* window = debug::Named(name)) window->open = open;
}
std::vector<String> DebugWindows::Names() {
    std::vector<String> names;
    for (const debug::Window& window : debug::Windows()) names.push_back(window.name);
    return names;
}
String DebugWindows::FailureOf(const String& name) {
    debug::Window* window = debug::Named(name);
    return window ? window->failure : "there is no such window";
}

} // namespace engine
