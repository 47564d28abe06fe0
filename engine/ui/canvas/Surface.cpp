/*
 * Keeps a canvas's drawing in step with its graphics. Update places the drawing, refreshes the
 * order, builds changed meshes and then either replaces single items or, when the order differs,
 * hands everything over anew. Order keeps the previous list beside the present one to tell these
 * cases apart. Graphics are held by plain pointer and know their surface and index in return, so
 * one that goes has to be taken out through Remove.
 */
#include "engine/ui/canvas/Surface.h"

#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/canvas/Clip.h"
#include "engine/ui/canvas/Graphic.h"

namespace engine {

Surface::~Surface() {
    for (const Shown& shown : _order)
        if (shown.graphic) shown.graphic->_surface = nullptr;
}

void Surface::Remove(Graphic& graphic) {
    // The slot is emptied, not erased, because the other graphics' indices must hold until the
    // next Order.
    if (graphic._index >= 0) _order[static_cast<size_t>(graphic._index)].graphic = nullptr;
    if (graphic._changes) std::erase(_changed, &graphic);
    graphic._surface = nullptr;
    graphic._index = -1;
    _orderChanged = true;
}

// ---- the drawing order

const std::vector<Surface::Shown>& Surface::Order() {
    if (!_orderChanged) return _order;
    // Cleared first, so that a change reported while collecting leads to another rebuild.
    _orderChanged = false;
    // The lists are swapped together with their clips, since the indices in _before point into
    // _clipsBefore.
    std::swap(_order, _before);
    std::swap(_clips, _clipsBefore);
    _order.clear();
    _clips.clear();
    Collect(_canvas.Place(), AboveCanvas());

    // Items can be kept only if the same things lie at the same positions. A slot emptied by
    // Remove differs from any new entry and so forces the handover.
    _handOver |= _order.size() != _before.size();
    for (size_t i = 0; i < _order.size() && !_handOver; i++)
        _handOver = _order[i].graphic != _before[i].graphic || _order[i].particles != _before[i].particles;
    // All are released before any is claimed. Otherwise Claim would take this surface for another
    // canvas, and Remove would empty a slot in the new list. Those not claimed again stay without
    // a surface.
    for (const Shown& shown : _before)
        if (shown.graphic) shown.graphic->_surface = nullptr;
    for (size_t i = 0; i < _order.size(); i++) {
        if (!_order[i].graphic) continue;
        Claim(*_order[i].graphic, i);
        // The position is the same and just the fade or the clip differs, so no new mesh is asked
        // for.
        if (!_handOver && !IsSame(_order[i], _before[i])) _order[i].graphic->Tell(Graphic::Look);
    }
    std::erase_if(_changed, [this](Graphic* graphic) { return graphic->_surface != this; });
    return _order;
}

void Surface::Claim(Graphic& graphic, size_t index) {
    if (graphic._surface) graphic._surface->Remove(graphic); // it came from another canvas
    graphic._surface = this;
    graphic._index = static_cast<int>(index);
}

bool Surface::IsSame(const Shown& now, const Shown& before) const {
    if (now.alpha != before.alpha || (now.clip < 0) != (before.clip < 0)) return false;
    // Compares rectangles, not indices: the same clip may have another number after a rebuild.
    return now.clip < 0 || _clips[static_cast<size_t>(now.clip)] == _clipsBefore[static_cast<size_t>(before.clip)];
}

void Surface::Collect(UiTransform& place, Above above) {
    // `above` is a copy, so changes reach the children but not the siblings. Alpha 0.5 under 0.5
    // gives 0.25, or 0.5 if the group ignores its parents.
    if (place._group && place._group->Enabled())
        above.alpha = place._group->Alpha() * (place._group->IgnoreParents() ? 1 : above.alpha);
    for (Graphic* graphic = place._graphics; graphic; graphic = graphic->_nextOnPlace)
        _order.push_back({graphic, nullptr, above.alpha, above.clip});
    CollectParticles(place.Owner(), Own);
    // Set after the object's own graphics were listed, so the clip cuts its children alone.
    if (place._clip) above.clip = AddClip(place, above.clip);
    for (Transform* child : place.Children()) {
        if (!child->Owner().IsActive()) continue;
        auto* rect = dynamic_cast<UiTransform*>(child);
        // A child without a UiTransform can add just particles, from its whole branch. A nested
        // canvas is collected here if it is enabled and has no surface of its own; otherwise its
        // branch is left out.
        if (!rect)
            CollectParticles(child->Owner(), Down);
        else if (!rect->_canvas || (rect->_canvas->Enabled() && !rect->_canvas->_surface))
            Collect(*rect, above);
    }
}

// They lie among the elements; other renderers are part of the scene, wherever they hang.
void Surface::CollectParticles(const Object& object, Where where) {
    object.Each<ParticleSystem>(where, OnlyActive, [&](ParticleSystem& particles) {
        _order.push_back({nullptr, &particles, 1, -1});
    });
}

// A canvas inside another one fades and is cut with what lies above it.
Surface::Above Surface::AboveCanvas() {
    Above above;
    UiTransform* parent = _canvas.Place().ParentRect();
    if (!parent) return above;
    // Starts at the parent, because Collect already applies the canvas's own group and clip.
    above.alpha = CanvasGroup::AlphaOf(parent->Owner());
    for (UiTransform* place = parent; place; place = place->ParentRect())
        if (place->_clip) above.clip = AddClip(*place, above.clip);
    return above;
}

int Surface::AddClip(const UiTransform& place, int outer) {
    Rect rect = place.BoundsIn(_canvas.Place());
    if (outer >= 0) {
        const Rect& other = _clips[static_cast<size_t>(outer)];
        Vec2 min{std::max(rect.x, other.x), std::max(rect.y, other.y)};
        Vec2 max{std::min(rect.Max().x, other.Max().x), std::min(rect.Max().y, other.Max().y)};
        // Clips that do not overlap give an empty rectangle, not a negative one: 0 to 50 inside 80
        // to 120 becomes 80 to 80. Being cut by its outer clips already, one index stands for the
        // whole chain.
        rect = Rect::Between(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
    }
    _clips.push_back(rect);
    return static_cast<int>(_clips.size()) - 1;
}

// ---- drawing

void Surface::PlaceDrawing() {
    _drawing->plane = _canvas.Kind() == CanvasKind::world ? UiPlane::World
                      : _canvas.Camera()                  ? UiPlane::Camera
                                                          : UiPlane::Overlay;
    _drawing->visible = _canvas.IsShown();
    _drawing->order = _canvas.Order();
    _drawing->sortingLayer = _canvas.SortingLayerNumber();
    _drawing->layer = _canvas.Owner().Layer();
    if (_drawing->camera.TryGet() != _canvas.Camera()) _drawing->camera = _canvas.Camera();
    const Mat4& place = _canvas.Place().Matrix();
    if (place == _drawing->place && !_handOver) return;
    _drawing->place = place;
    // Graphics are handed over in canvas space, so moving the whole canvas changes the drawing's
    // place and leaves the items alone.
    _toCanvas = place.Inverse();
}

// Texts are built for the size of a pixel.
void Surface::Rescale() {
    float scale = _canvas.Scale();
    if (scale == _scale) return;
    _scale = scale;
    for (const Shown& shown : _order)
        if (shown.graphic) shown.graphic->Redraw();
}

float Surface::Fineness(const Mat4& toCanvas, float canvasScale) {
    constexpr float steps = 10, most = 2, rounding = 0.01f;
    // Rounds up to tenths: 1.23 becomes 1.3. The small allowance keeps 1.0005, a mere rounding
    // error, at 1 instead of 1.1.
    float larger = std::ceil(toCanvas[0].XYZ().Length() * steps - rounding) / steps;
    return canvasScale * std::clamp(larger, 1.f, most);
}

// Its letters were built for another size than it now has.
bool Surface::IsTooCoarse(const Graphic& graphic) const {
    // graphic._toCanvas still holds the place last handed over, so this has to be asked before
    // PlaceOf overwrites it.
    return graphic._alignsToPixels && graphic._changes & Graphic::Moved && _canvas.Kind() != CanvasKind::world &&
           Fineness(graphic._toCanvas, 1) != Fineness(_toCanvas * graphic.Place().Matrix(), 1);
}

void Surface::Update() {
    PlaceDrawing();
    // While hidden, changes and a due handover stay noted until the canvas shows again.
    if (!_drawing->visible) return;
    Order();
    Rescale();
    if (_changed.empty() && !_handOver) return;
    for (size_t i = 0; i < _changed.size(); i++) { // building may tell of more changes
        Graphic& graphic = *_changed[i];
        if (graphic._surface != this) continue;
        if (graphic._changes & Graphic::Shape || IsTooCoarse(graphic)) graphic.BuildMesh();
    }
    for (size_t i = 0; i < _changed.size() && !_handOver; i++) {
        Graphic& graphic = *_changed[i];
        // Replace gives false when the drawing cannot take the change in place; that ends the loop
        // and everything is handed over instead.
        if (graphic._surface == this) _handOver = !Replace(graphic, _order[static_cast<size_t>(graphic._index)]);
    }
    if (_handOver) HandOver();
    for (Graphic* graphic : _changed)
        if (graphic->_surface == this) graphic->_changes = 0;
    _changed.clear();
}

// A canvas before a moving camera brings rounding errors, which are no movement.
static bool IsSamePlace(const Mat4& a, const Mat4& b) {
    for (int column = 0; column < 4; column++) {
        Vec4 difference = a[column] - b[column];
        float most = column == 3 ? 0.01f : 1e-5f;
        // Compared with the place last stored, so slow movement adds up: with steps of 0.004 the
        // third, at 0.012, counts.
        for (int i = 0; i < 3; i++)
            if (std::abs(difference[i]) > most) return false;
    }
    return true;
}

bool Surface::PlaceOf(Graphic& graphic) {
    Mat4 place = _toCanvas * graphic.Place().Matrix();
    if ((_canvas.PixelPerfect() || graphic._alignsToPixels) && _canvas.Kind() != CanvasKind::world) {
        // Shifts the lower left corner onto a whole pixel. At scale 1.5 an offset of 10.2 units is
        // 15.3 pixels; the shift of -0.2 units makes it 15.
        Vec2 pixel = (place.Point(graphic.Place().Rect().Min()).XY() - _canvas.Place().Rect().Min()) * _scale;
        place[3] = place[3] + Vec4((Round(pixel.x) - pixel.x) / _scale, (Round(pixel.y) - pixel.y) / _scale, 0, 0);
    }
    if (IsSamePlace(graphic._toCanvas, place)) return false;
    graphic._toCanvas = place;
    return true;
}

// Stands in for the mesh of a fully transparent graphic, which thereby keeps its item and its
// position in the drawing.
static const Mesh2D noTriangles;

bool Surface::Replace(Graphic& graphic, const Shown& shown) {
    bool moved = PlaceOf(graphic);
    // True here means that nothing is left to do. PlaceOf has to run before, as it also stores the
    // new place.
    if (!moved && !(graphic._changes & (Graphic::Shape | Graphic::Look))) return true;
    Colour32 tint = graphic.Tint(shown.alpha);
    return _drawing->Replace(graphic._item, tint.a ? graphic._mesh : noTriangles, graphic._toCanvas, tint,
                             ClipOf(shown));
}

void Surface::HandOver() {
    _handOver = false;
    _drawing->Clear();
    for (const Shown& shown : _order) {
        if (shown.particles) _drawing->Add(shown.particles);
        if (!shown.graphic) continue;
        Graphic& graphic = *shown.graphic;
        if (graphic._changes & Graphic::Shape) graphic.BuildMesh();
        PlaceOf(graphic);
        Colour32 tint = graphic.Tint(shown.alpha);
        // Clear has dropped the earlier items, so each graphic needs the new one for later calls
        // of Replace.
        graphic._item = _drawing->Add(tint.a ? graphic._mesh : noTriangles, graphic._toCanvas, tint, ClipOf(shown));
        graphic._changes = 0;
    }
}

} // namespace engine
