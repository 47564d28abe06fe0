/*
 * Keeps the canvases and brings them up to date once a frame. Each canvas enters a shared list
 * when created; roots, and nested ones with an order other than 0, own a `Surface` that draws
 * them, and the others leave their elements to the nearest surface above. Setters pass through
 * `Set`, which marks surfaces as changed and fits the canvas to the screen again. `UpdateAll` then
 * works in a fixed order: fit, surfaces, layout, drawing. `CanvasScaler` supplies the pixels a
 * unit that fitting divides by.
 */
#include "engine/ui/canvas/Canvas.h"

#include "engine/core/Frame.h"
#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/canvas/CanvasScaler.h"
#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/canvas/Surface.h"
#include "engine/ui/layout/Layout.h"

#include <unordered_set>

namespace engine {

COMPONENT(Canvas, PLACED(UiTransform), FIELD(_kind), FIELD(_camera), FIELD(_planeDistance), FIELD(_order),
          FIELD(_sortingLayer), FIELD(_pixelPerfect), FIELD(_display), FIELD(_shaderChannels))
COMPONENT(CanvasScaler, PLACED(UiTransform), FIELD(_mode), FIELD(_reference), FIELD(_match), FIELD(_pixelsPerUnit))

namespace canvases {

// `live` has every created canvas, switched on or not; `shown` is the sorted selection that `All`
// makes from it. Both hold bare pointers, so `OnDestroyed` must take a canvas out of both.
static std::vector<Canvas*> live, shown;
static bool sorted = true;

// Before anybody else hears of the new size, so that all can measure.
static int resizing = 0;
static const AppPart part(
    "canvases", [] { resizing = Screen::OnResized.Subscribe(&Canvas::FitAll); },
    [] { Screen::OnResized.Unsubscribe(resizing); });
static const Frame::Hook update(Step::Layout, &Canvas::UpdateAll);

} // namespace canvases

// ---- which canvas

Ref<Canvas> Canvas::Of(const Object& object) { return object.Find<Canvas>(Up, AlsoInactive); }
// Each canvas met on the way up replaces the one before, so the last and outermost remains, or
// null if there is none.
Ref<Canvas> Canvas::RootOf(const Object& object) {
    Canvas* root = nullptr;
    object.Each<Canvas>(Up, AlsoInactive, [&](Canvas& canvas) { root = &canvas; });
    return root;
}

const std::vector<Canvas*>& Canvas::All() {
    // Sorts only after `Changed` cleared the flag. Callers get the shared list itself, which a
    // later call may fill anew.
    if (std::exchange(canvases::sorted, true)) return canvases::shown;
    canvases::shown.clear();
    for (Canvas* canvas : canvases::live)
        if (canvas->_surface && canvas->IsShown()) canvases::shown.push_back(canvas);
    // Compared from left to right. False sorts before true, so a camera's canvas with order 50
    // still comes before, and thus beneath, an overlay with order 0. The serial decides between
    // those that are otherwise equal.
    auto height = [](const Canvas* canvas) {
        return std::tuple(canvas->Camera() == nullptr, canvas->SortingLayerNumber(), canvas->_order,
                          canvas->_surface->Serial());
    };
    std::sort(canvases::shown.begin(), canvases::shown.end(), [&](auto* a, auto* b) { return height(a) < height(b); });
    return canvases::shown;
}

// Begins at the parent, so a canvas is never its own outer one. Disabled ones count too, as the
// link stays until they are destroyed.
Canvas* Canvas::Outer() const {
    for (UiTransform* place = Place().ParentRect(); place; place = place->ParentRect())
        if (place->_canvas) return place->_canvas;
    return nullptr;
}
bool Canvas::IsRoot() const { return !Outer(); }
bool Canvas::IsShown() const {
    for (const Canvas* canvas = this; canvas; canvas = canvas->Outer())
        if (!canvas->IsOn()) return false;
    return true;
}

// ---- its life

Canvas::Canvas() = default;
Canvas::~Canvas() = default;

void Canvas::OnCreated() {
    // Comes first: `Set` only stores values while this link is missing, and canvases below find
    // their outer one by it.
    Place()._canvas = this;
    canvases::live.push_back(this);
    CheckSurface();
    Fit();
}
void Canvas::OnDestroyed() {
    std::erase(canvases::live, this);
    std::erase(canvases::shown, this);
    if (Place()._canvas == this) Place()._canvas = nullptr;
    _surface.reset();
}
void Canvas::OnEnabled() { Changed(); }
void Canvas::OnDisabled() { Changed(); }
void Canvas::OnFieldsWritten() { Changed(); }

// One that lies in another is drawn by that one, unless it has an order of its own.
void Canvas::CheckSurface() {
    bool wants = _order != 0 || IsRoot();
    // A new parent can change the answer without any setter, so `UpdateAll` asks again each frame.
    // Mostly nothing differs and it ends here.
    if (wants == !!_surface) return;
    if (wants)
        _surface = std::make_unique<Surface>(*this);
    else
        _surface.reset();
    Changed();
}

void Canvas::Changed() {
    canvases::sorted = false;
    if (_surface) _surface->ContentChanged();
    // The surface above must hear it as well: it draws these elements whenever this canvas has no
    // surface of its own.
    if (UiTransform* parent = Place().ParentRect()) ContentChanged(*parent);
}

void Canvas::ContentChanged(const UiTransform& place) {
    // Passes over nested canvases without a surface and stops at the first that has one.
    for (const UiTransform* at = &place; at; at = at->ParentRect())
        if (at->_canvas && at->_canvas->_surface) return at->_canvas->_surface->ContentChanged();
}
void Canvas::LookChanged(const UiTransform& place) {
    ContentChanged(place);
    // The walk upwards misses canvases below that draw by themselves, yet a fade or clip reaches
    // into them.
    for (Canvas* canvas : canvases::live)
        if (canvas->_surface && canvas->Place().IsBelow(place)) canvas->_surface->ContentChanged();
}

// ---- values

void Canvas::SetKind(CanvasKind kind) { Set(_kind, kind); }
void Canvas::SetCamera(Ref<engine::Camera> camera) { Set(_camera, camera); }
void Canvas::SetPlaneDistance(float distance) { Set(_planeDistance, distance); }
void Canvas::SetSortingLayer(const String& layer) { Set(_sortingLayer, layer); }
void Canvas::SetPixelPerfect(bool on) { Set(_pixelPerfect, on); }
void Canvas::SetOrder(int order) {
    Set(_order, order);
    // The order also decides about the surface: a nested canvas going from 0 to 3 needs one at
    // once, and loses it on the way back.
    if (Place()._canvas == this) CheckSurface();
}
template <class T> void Canvas::Set(T& field, const T& value) {
    if (field == value) return;
    field = value;
    if (Place()._canvas != this) return;
    Changed();
    Fit();
}

engine::Camera* Canvas::Camera() const {
    // Inside another canvas the own kind and camera mean nothing; the outermost one decides.
    if (const Canvas* outer = Place().ParentRect() ? Outer() : nullptr) return outer->Camera();
    if (_kind == CanvasKind::overlay) return nullptr;
    if (_camera) return _camera.Get();
    // A canvas of kind `camera` without a camera gets null here, and is then fitted and sorted
    // like an overlay.
    return _kind == CanvasKind::world ? Camera::Main().TryGet() : nullptr;
}

int Canvas::SortingLayerNumber() const {
    if (_sortingLayer == "Default" || !Camera()) return 0; // overlays go by their order alone
    if (_sortingLayer == "Particles") return 1;
    static std::unordered_set<String> told;
    // Sorting asks for this number again and again, so each unknown name is reported only once.
    if (told.insert(_sortingLayer).second) Log::Warning("No sorting layer \"{}\"", _sortingLayer);
    return 0;
}

float Canvas::Scale() const {
    const Canvas* root = this;
    while (const Canvas* outer = root->Outer()) root = outer;
    if (root->_kind == CanvasKind::world) return 1;
    Ref<CanvasScaler> scaler = root->Find<CanvasScaler>();
    return scaler && scaler->Enabled() ? scaler->ScaleFor(Screen::Size()) : 1;
}
float Canvas::PixelsPerUnit() const {
    Ref<CanvasScaler> scaler = Owner().Find<CanvasScaler>(Up, AlsoInactive);
    return scaler ? scaler->PixelsPerUnit() : 100;
}

std::vector<Graphic*> Canvas::Graphics() const {
    std::vector<Graphic*> graphics;
    // A nested canvas without a surface returns an empty list; its elements appear in that of the
    // canvas that draws them.
    if (_surface)
        for (const Surface::Shown& shown : _surface->Order())
            if (shown.graphic) graphics.push_back(shown.graphic);
    return graphics;
}
int Canvas::DrawCount() const { return _surface ? _surface->Drawing().DrawCount() : 0; }
int Canvas::TriangleCount() const { return _surface ? _surface->Drawing().TriangleCount() : 0; }

// ---- where it lies

void Canvas::Fit() {
    UiTransform& place = Place();
    // Only roots that follow the screen are written to. World canvases, nested ones and stored
    // objects keep the place they were given.
    if (_kind == CanvasKind::world || place.ParentRect() || Owner().IsStored()) return;
    Vec2 screen = Screen::Size();
    float scale = Scale();
    engine::Camera* camera = Camera();
    // In units: 2560×1440 pixels at a scale of 1.333 make 1920×1080.
    place.SetSizeDelta(screen / scale);
    if (!camera) {
        // The position is that of the pivot, so screen × pivot puts the lower left corner on the
        // origin.
        PutAt(Vec3(screen * place.Pivot()), Quat(), Vec3(scale));
        return;
    }
    // Height of the camera's view at the plane, in world units. With 60° and a distance of 100 it
    // is 2 × 100 × tan 30° = 115.5; on 1080 pixels at scale 1 a unit becomes 115.5 ÷ 1080 = 0.107,
    // so 1080 units fill the view.
    float height =
        camera->orthographic ? 2 * camera->size : 2 * _planeDistance * std::tan(camera->fieldOfView * Radians / 2);
    Vec2 fromCentre = (place.Pivot() - Vec2(0.5f)) * Vec2(height * screen.x / screen.y, height);
    const Transform& eye = camera->Place();
    PutAt(eye.Position() + eye.Rotation() * Vec3(fromCentre, _planeDistance), eye.Rotation(),
          Vec3(scale * height / screen.y));
}

void Canvas::PutAt(Vec3 position, Quat rotation, Vec3 scale) {
    UiTransform& place = Place();
    // Fitting runs every frame, so only values that differ are written.
    if (place.LocalScale() != scale) place.SetLocalScale(scale);
    if (place.Position() != position) place.SetPosition(position);
    if (place.Rotation() != rotation) place.SetRotation(rotation);
}

void Canvas::FitAll() {
    for (size_t i = 0; i < canvases::live.size(); i++) canvases::live[i]->Fit();
}

// Once a frame: layout, then the look of what changed.
void Canvas::UpdateAll() {
    // Layout must measure with the final canvas sizes, so fitting comes first. Surfaces are made
    // or dropped next, and updated at the very end, when all rectangles stand.
    FitAll();
    for (Canvas* canvas : canvases::live) canvas->CheckSurface();
    UiTransform::TellWatches();
    // Ends as soon as `Run` returns false. The limit of five keeps layouts that go on changing
    // each other from holding up the frame.
    for (int pass = 0; pass < 5 && Layout::Run(); pass++)
        UiTransform::TellWatches(); // a text may want to be higher now
    for (size_t i = 0; i < canvases::live.size(); i++)
        if (canvases::live[i]->_surface) canvases::live[i]->_surface->Update();
}

// ---- CanvasScaler

static float ScaleBy(Vec2 reference, float match, Vec2 screen) {
    constexpr float NarrowestShape = 4.f / 3;
    // Empty sizes would lead to a division by zero or a scale of zero, which `Fit` divides by.
    if (reference.x <= 0 || reference.y <= 0 || screen.x <= 0 || screen.y <= 0) return 1;
    Vec2 scale = screen / reference;
    // Mixes both directions by their powers: scales of 1 and 0.5 with a match of 0.5 give 0.707.
    float matched = std::pow(scale.x, 1 - match) * std::pow(scale.y, match);
    // The limit for narrow windows. 1000×1000 with a reference of 1920×1080 and match 1 would give
    // 0.926; 1000 ÷ min(1920, 1440) = 0.694 is less, so the canvas becomes 1440 units wide and
    // high.
    return std::min(matched, screen.x / std::min(reference.x, reference.y * NarrowestShape));
}

float CanvasScaler::PixelsAUnit() { return ScaleBy(UsualReference, 1, Screen::Size()); }

float CanvasScaler::ScaleFor(Vec2 screen) const {
    return _mode == ScaleMode::pixels ? 1 : ScaleBy(_reference, _match, screen);
}

void CanvasScaler::Tell() {
    // Finds only a canvas on the same object; without one there is nothing to fit.
    if (Canvas* canvas = UiTransform::Of(*this)._canvas) canvas->Fit();
}
void CanvasScaler::SetMode(ScaleMode mode) {
    _mode = mode;
    Tell();
}
void CanvasScaler::SetReference(Vec2 size) {
    _reference = size;
    Tell();
}
void CanvasScaler::SetMatch(float share) {
    _match = Clamp01(share);
    Tell();
}
void CanvasScaler::SetPixelsPerUnit(float pixels) {
    // Zero and less are ignored, as borders are divided by this number.
    if (pixels > 0) _pixelsPerUnit = pixels;
}

} // namespace engine
