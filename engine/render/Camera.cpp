/*
 * Turns a camera's place and lens into matrices, converts points with them, and draws what it
 * sees. `Render` runs the callbacks around three steps: `Look` gathers the visible renderers,
 * `DrawSeen` sets target and view and fills the draw list, and `DrawWorld` adds queued meshes and
 * sky, clears and draws. Callbacks may render other cameras or destroy this one, so the lists are
 * taken from a stack, and the target and view in use before are put back at the end.
 */
#include "engine/render/Camera.h"

#include "engine/core/Behaviour.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/DetailGroup.h"
#include "engine/render/Draw.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/EnabledOf.h"
#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/UiPlanes.h"

namespace engine {

Event<Camera&> Camera::AfterAny;

namespace {

// The six planes that bound what a camera sees; points inside have a positive distance to each.
struct Frustum {
    std::array<Vec4, 6> planes;
    // A point is inside when -w <= x <= w in clip space, and likewise for y and z. So each pair of
    // planes is the last row of the matrix plus and minus one other row; the matrix is indexed by
    // columns, hence the transposing. The planes are not of unit length, which does not matter
    // while only signs are compared.
    explicit Frustum(const Mat4& viewProjection) {
        Mat4 rows = viewProjection.Transposed();
        for (int axis = 0; axis < 3; axis++) {
            planes[static_cast<size_t>(axis) * 2] = rows[3] + rows[axis];
            planes[static_cast<size_t>(axis) * 2 + 1] = rows[3] - rows[axis];
        }
    }
    bool Sees(const Bounds& b) const {
        for (const Vec4& p : planes) {
            // How far the box extends along the plane's normal. For the plane x >= 0, a centre at
            // -3 with half width 2 gives -1 and is out; with half width 4 it gives 1 and stays. A
            // box near a corner may pass although it is outside, but no visible one is lost.
            float reach = std::abs(p.x) * b.half.x + std::abs(p.y) * b.half.y + std::abs(p.z) * b.half.z;
            if (Dot(p.XYZ(), b.centre) + p.w + reach < 0) return false;
        }
        return true;
    }
};

// What a camera sees while it draws. They are kept, since a frame should allocate nothing, and one for each camera that
// draws within a callback of another.
struct Sight {
    std::vector<Renderer*> renderers;
    DrawList list;
};
// Held by pointer, so that a sight in use stays where it is when a nested camera makes the vector
// grow.
std::vector<std::unique_ptr<Sight>> sights;
size_t sightsInUse = 0;

// A grid over the whole picture: fine enough for soft gradients, and cheaper than computing them for each pixel.
const Ref<Mesh>& SkyMesh() {
    static Ref<Mesh> mesh;
    if (mesh) return mesh;
    constexpr uint32_t columns = 8, rows = 16;
    mesh = New<Mesh>();
    for (uint32_t y = 0; y <= rows; y++)
        for (uint32_t x = 0; x <= columns; x++) {
            // Column 0 lies at -1, column 4 at 0 and column 8 at 1; rows likewise.
            mesh->vertices.push_back(
                {static_cast<float>(x) * 2 / columns - 1, static_cast<float>(y) * 2 / rows - 1, 1});
            uint32_t a = y * (columns + 1) + x, b = a + columns + 1;
            // The last column and row only close the cells before them and begin none.
            if (x < columns && y < rows) mesh->triangles.insert(mesh->triangles.end(), {a, b, a + 1, a + 1, b, b + 1});
        }
    mesh->Changed();
    return mesh;
}

} // namespace

const std::vector<Camera*>& Camera::All() { return EnabledOf<Camera>(); }
void Camera::OnEnabled() { EnabledOf<Camera>().push_back(this); }
void Camera::OnDisabled() { std::erase(EnabledOf<Camera>(), this); }

// First means enabled the longest, as the list is in the order of enabling. Empty when no camera
// has the tag.
Ref<Camera> Camera::Main() {
    for (Camera* camera : EnabledOf<Camera>())
        if (camera->Owner().HasTag("MainCamera")) return camera;
    return {};
}

// `draws` and `Shake` are not taken over; this camera keeps its own.
void Camera::CopyFrom(const Camera& other) {
    fieldOfView = other.fieldOfView;
    orthographic = other.orthographic;
    size = other.size;
    near = other.near;
    far = other.far;
    depth = other.depth;
    target = other.target;
    layers = other.layers;
    clear = other.clear;
    background = other.background;
    replacement = other.replacement;
    skybox = other.skybox;
    EventMask = other.EventMask;
    ViewOverride = other.ViewOverride;
    ProjectionOverride = other.ProjectionOverride;
    Place().SetPositionAndRotation(other.Place().Position(), other.Place().Rotation());
}

Vec2 Camera::PixelSize() const { return target ? target->Size() : Screen::Size(); }
float Camera::Aspect() const { return PixelSize().x / PixelSize().y; }

Mat4 Camera::WorldToCamera() const {
    if (ViewOverride) return *ViewOverride;
    // The scale of the object is left out, so a scaled parent does not distort the picture.
    // Flipping z turns the object's forward, +z, into the -z of camera space.
    return Mat4::Scale({1, 1, -1}) * Mat4::Place(Place().Position(), Place().Rotation(), Vec3(1)).Inverse();
}

Mat4 Camera::Projection() const {
    if (ProjectionOverride) return *ProjectionOverride;
    if (orthographic) return Mat4::Orthographic(-size * Aspect(), size * Aspect(), -size, size, near, far);
    return Mat4::Perspective(fieldOfView, Aspect(), near, far);
}

Vec3 Camera::WorldToViewport(Vec3 world) const {
    Vec4 inCamera = WorldToCamera() * Vec4(world, 1), clip = Projection() * inCamera;
    // A point in the plane of the camera has w = 0 and would divide by zero.
    float w = clip.w == 0 ? 1e-6f : clip.w;
    return {clip.x / w * 0.5f + 0.5f, clip.y / w * 0.5f + 0.5f, -inCamera.z};
}

// Solves the projection for x and y at the known depth. In perspective w is the distance, in an
// orthographic view it is 1, so one formula serves both. It reads only the scale, the z and the
// constant terms, so a `ProjectionOverride` that mixes x and y would not convert back.
Vec3 Camera::ViewportToWorld(Vec3 viewport) const {
    Mat4 projection = Projection();
    float z = -viewport.z;
    float w = projection[2][3] * z + projection[3][3];
    float x = ((viewport.x * 2 - 1) * w - projection[2][0] * z - projection[3][0]) / projection[0][0];
    float y = ((viewport.y * 2 - 1) * w - projection[2][1] * z - projection[3][1]) / projection[1][1];
    return CameraToWorld().Point({x, y, z});
}

Vec3 Camera::ViewportToScreen(Vec3 viewport) const {
    return {viewport.x * PixelSize().x, viewport.y * PixelSize().y, viewport.z};
}
Vec3 Camera::ScreenToViewport(Vec3 screen) const {
    return {screen.x / PixelSize().x, screen.y / PixelSize().y, screen.z};
}
Vec3 Camera::WorldToScreen(Vec3 world) const { return ViewportToScreen(WorldToViewport(world)); }
Vec3 Camera::ScreenToWorld(Vec3 screen) const { return ViewportToWorld(ScreenToViewport(screen)); }

CameraRay Camera::Ray(Vec2 screen) const {
    // Two points under the same pixel, one unit of depth apart, give the direction. This holds for
    // orthographic cameras too, whose rays are parallel.
    Vec3 start = ScreenToWorld({screen, near}), ahead = ScreenToWorld({screen, near + 1});
    return {start, (ahead - start).Normalized()};
}

// Builds the planes anew at each call and does not look at layers.
bool Camera::Sees(const Bounds& bounds) const { return Frustum(Projection() * WorldToCamera()).Sees(bounds); }

void Camera::Render() {
    Ref<Camera> self = this; // callbacks may destroy it
    TargetRef targetBefore = Draw::Target();
    View viewBefore = Draw::PresentView(); // of the camera whose callback this may be
    int drawsBefore = Gl::DrawCount, trianglesBefore = Gl::TriangleCount;
    Tell::BeforeCull(Owner());
    if (!self) return;

    if (sightsInUse == sights.size()) sights.push_back(std::make_unique<Sight>());
    Sight& sight = *sights[sightsInUse++];
    // Gives the sight back on every way out, also when a callback has destroyed the camera.
    struct Leave {
        ~Leave() { sightsInUse--; }
    } leave;
    // Before `WillRender`, which only renderers in view are told.
    Look(sight.renderers);
    for (Renderer* renderer : sight.renderers)
        if (Tell::Hears(renderer->Owner(), Callback::WillRender)) Tell::WillRender(renderer->Owner(), *this);
    if (self) Tell::BeforeRender(Owner());
    if (!self) return;

    bool isKept = !Enabled(); // a picture that code asks for, such as a shadow map, outlasts the frame
    if (Screen::HasGraphics() && (isKept || !Screen::SkipsDrawing)) DrawSeen(sight.renderers, sight.list);
    Tell::AfterRender(Owner());
    if (self) AfterAny(*this);
    // Differences of running counters, so what other cameras draw within the callbacks is counted
    // here as well.
    if (self)
        DrawQueue::Figures.push_back(
            {Owner().Name(), Gl::DrawCount - drawsBefore, Gl::TriangleCount - trianglesBefore});
    Draw::KeepView(viewBefore);
    Draw::SetTarget(targetBefore);
}

void Camera::Look(std::vector<Renderer*>& seen) const {
    seen.clear();
    DetailGroup::ChooseAll(*this);
    Frustum frustum(Projection() * WorldToCamera());
    for (Renderer* renderer : Renderer::All()) {
        // The cheap tests come first; bounds are computed only for what passes them.
        if (renderer->_inCanvas || renderer->leftOut || !layers.Has(renderer->Owner().Layer())) continue;
        if (!frustum.Sees(renderer->WorldBounds())) continue;
        renderer->_seenNow = true;
        seen.push_back(renderer);
    }
}

void Camera::DrawSeen(const std::vector<Renderer*>& seen, DrawList& list) {
    Draw::SetTarget(target ? target : Screen::World());
    Vec2 picture = Draw::Target()->Size();
    View view{};
    view.SetCamera(Shake * WorldToCamera(), Projection());
    view.SetPicture(picture.x, picture.y);
    view.SetAtmosphere((skybox ? skybox : Sky::Material).TryGet());
    if (draws) {
        list.Clear();
        list.view = &view;
        list.isOrthographic = orthographic;
        // An orthographic camera of size 5 has 1/5 in this place of the matrix, so a picture 1080
        // high gives 108 pixels per unit. In perspective it is the value at distance 1.
        list.pixelsPerUnit = picture.y * 0.5f * view.projection[1][1];
        list.auxiliary = target && (replacement || depth < 0);
        for (Renderer* renderer : seen)
            if (!renderer->IsDestroyed() && renderer->Enabled()) renderer->AddTo(list);
        DrawWorld(view, list);
    }
    Draw::KeepView(view); // for what callbacks draw through this camera
}

void Camera::DrawWorld(const View& view, DrawList& list) {
    for (const DrawQueue::Entry& entry : DrawQueue::Entries) {
        if (!layers.Has(entry.layer)) continue;
        // Only a single matrix goes through `Fitting` and brings its property block.
        if (entry.matrices.size() > 1)
            list.Add(*entry.mesh, entry.material, entry.matrices);
        else
            list.Add(list.Fitting(*entry.mesh, entry.matrices[0]), entry.material, entry.matrices[0],
                     entry.block.TryGet());
    }
    const Ref<Material>& sky = skybox ? skybox : Sky::Material;
    // With a replacement shader the sky is left out, and `ClearKind::Sky` clears with the
    // background colour instead.
    bool showsSky = clear == ClearKind::Sky && sky && !replacement;
    if (showsSky) list.Add(*SkyMesh(), sky, Mat4());
    // A second camera on the same picture goes on where the first one's is already finished.
    const TargetRef& output = Draw::Target();
    bool fine = output->FineFramebuffer() && clear <= ClearKind::Colour;
    if (fine) Gl::UseFramebuffer(output->FineFramebuffer(), output->Width(), output->Height());
    // A sky covers the whole picture, so clearing the colour under it would be wasted.
    if (clear != ClearKind::None) Draw::Clear(background, clear != ClearKind::Depth && !showsSky, true);
    Draw::UseView(view);
    list.DrawAll(replacement);
    if (!replacement) UiPlanes::DrawFor(*this, view);
    // Last, when the world and the planes are both in the fine framebuffer.
    if (fine) output->Resolve();
}

COMPONENT(Camera, FIELD(fieldOfView), FIELD(orthographic), FIELD(size), FIELD(near), FIELD(far), FIELD(depth),
          FIELD(target), FIELD(layers), FIELD(clear), FIELD(background), FIELD(replacement), FIELD(skybox),
          FIELD(draws), FIELD(EventMask, "eventMask"))

} // namespace engine
