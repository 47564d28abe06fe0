// Step 11 of the frame: cameras, then the interface above them, then the finished picture.
#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/render/Camera.h"
#include "engine/render/Draw.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "engine/render/UiPlanes.h"

#include <algorithm>

namespace engine {

class Compositor {
public:
    static void Start() { Screen::Open(); }
    static void Stop() {
        DrawQueue::Entries.clear();
        DrawQueue::Figures.clear();
        Screen::Close();
    }
    static void CheckSize() { Screen::CheckSize(); }

    static void DrawCameras() {
        DrawQueue::Figures.clear();
        Gl::DrawCount = Gl::TriangleCount = Gl::Uploads = 0;
        static std::vector<Ref<Camera>> cameras;
        cameras.clear();
        for (Camera* camera : Camera::All())
            cameras.insert(std::upper_bound(cameras.begin(), cameras.end(), camera->depth,
                                            [](float depth, const Ref<Camera>& c) { return depth < c->depth; }),
                           camera);
        bool covers = false; // something fills the player's picture
        for (const Ref<Camera>& camera : cameras) {
            if (!camera || !camera->Enabled() || !camera->Owner().IsActiveInHierarchy()) continue;
            if (!camera->target && camera->draws && !std::exchange(covers, true) && camera->clear > ClearKind::Colour)
                ClearPicture();
            Tell::Guard(*camera, "Render", [&] { camera->Render(); });
        }
        if (!covers) ClearPicture();
        cameras.clear();
        DrawQueue::Entries.clear();
        TellSeen();
    }

    static void DrawInterface() {
        if (!Screen::HasGraphics() || Screen::SkipsDrawing) return;
        int draws = Gl::DrawCount, triangles = Gl::TriangleCount;
        static Ref<Material> smooth;
        if (!smooth) smooth = New<Material>(Shader::Find("Hidden/Smooth"));
        if (Screen::World() != Screen::Picture())
            Draw::Copy(Screen::World(), Screen::Picture(), Screen::SmoothsPicture() ? smooth : Ref<Material>());
        Draw::SetTarget(Screen::Picture());
        UiPlanes::DrawOverlays();
        DrawQueue::Figures.push_back({"interface", Gl::DrawCount - draws, Gl::TriangleCount - triangles});
    }

    static void Present() { Screen::Present(); }

private:
    static void ClearPicture() {
        if (!Screen::HasGraphics()) return;
        Draw::SetTarget(Screen::World());
        Draw::Clear({0, 0, 0, 1});
    }

    // Callbacks may switch renderers on and off meanwhile.
    static void TellSeen() {
        static std::vector<Ref<Renderer>> changed;
        changed.clear();
        for (Renderer* renderer : Renderer::All()) {
            bool now = std::exchange(renderer->_seenNow, false);
            if (std::exchange(renderer->_seen, now) != now &&
                Tell::Hears(renderer->Owner(), now ? Callback::Seen : Callback::Unseen))
                changed.push_back(renderer);
        }
        for (const Ref<Renderer>& renderer : changed) {
            if (!renderer) continue;
            if (renderer->_seen)
                Tell::Seen(renderer->Owner());
            else
                Tell::Unseen(renderer->Owner());
        }
    }
};

namespace {
const AppPart drawingPart("drawing", &Compositor::Start, &Compositor::Stop, -10);
const Frame::Hook checkSize(Step::Input, &Compositor::CheckSize, -100);
const Frame::Hook drawCameras(Step::Cameras, &Compositor::DrawCameras);
const Frame::Hook drawInterface(Step::Interface, &Compositor::DrawInterface);
const Frame::Hook presentPicture(Step::Present, &Compositor::Present);
} // namespace

} // namespace engine
