/*
 * Keeps the state of one drawn element and tells its surface what has to be done again. Changes
 * are gathered as bits: `Shape` needs a new mesh, `Look` a new tint, `Moved` a new position.
 * `Tell` sets them and puts the graphic on the surface's list; `BuildMesh` later makes the
 * triangles and lets the mesh effects alter them. Running fades stand in a shared list that
 * advances once a frame and works through `SetRendererAlpha`.
 */
#include "engine/ui/canvas/Graphic.h"

#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/Material.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/canvas/Surface.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

COMPONENT(Graphic, PLACED(UiTransform), FIELD(_colour), FIELD(_hit), FIELD(_material), FIELD(_rendererAlpha))

namespace graphics {

struct Fade {
    Ref<Graphic> graphic;
    float from, to, seconds, passed;
};
static std::vector<Fade> fades;

static void Step() {
    for (size_t i = 0; i < fades.size(); i++) {
        Fade& fade = fades[i];
        // Its graphic is gone. The entry is removed after the loop, so that the indices stay
        // right.
        if (!fade.graphic) continue;
        fade.passed += Time::RealDelta;
        fade.graphic->SetRendererAlpha(Lerp(fade.from, fade.to, fade.passed / fade.seconds));
    }
    std::erase_if(fades, [](const Fade& fade) { return !fade.graphic || fade.passed >= fade.seconds; });
}
static const Frame::Hook step(engine::Step::Motion, &Step);
static const AppPart part(
    "graphics", [] {}, [] { fades.clear(); });

} // namespace graphics

// ---- on and off

void Graphic::OnEnabled() {
    // The graphics of one object form a chain sorted by `Id`, so their order does not depend on
    // which was enabled first.
    Graphic** link = &Place()._graphics;
    while (*link && (*link)->Id() < Id()) link = &(*link)->_nextOnPlace;
    _nextOnPlace = std::exchange(*link, this);
    WatchRect(Place());
    // Written directly, not by `Tell`: with a bit already set `Tell` adds nothing to a list, so it
    // is `ContentChanged` below that makes the canvas look for this graphic.
    _changes = Shape | Look | Moved;
    PressGuard::Appeared(*this);
    Canvas::ContentChanged(Place());
    ContentResized();
}

void Graphic::OnDisabled() {
    Graphic** link = &Place()._graphics;
    while (*link && *link != this) link = &(*link)->_nextOnPlace;
    if (*link) *link = _nextOnPlace;
    UnwatchRect();
    // The surface must let go of it before the pointer is cleared.
    if (_surface) _surface->Remove(*this);
    _surface = nullptr;
    ContentResized();
}

// ---- changes

void Graphic::Tell(uint8_t change) {
    // A bit that is set means it is listed already: `Shape` and then `Look` make 1 | 2 = 3, but
    // only one `Add`.
    bool listed = _changes != 0;
    _changes |= change;
    if (!listed && _surface) _surface->Add(*this);
}

void Graphic::Redraw() { Tell(Shape); }
void Graphic::OnFieldsWritten() { Tell(Shape | Look); }
void Graphic::OnRectChanged(bool resized) {
    // Comes before the new build, so that `Build` finds what the graphic prepared for the new
    // size.
    if (resized) OnResized();
    Tell(resized ? Shape | Moved : Moved);
}
void Graphic::ContentResized() { Layout::MarkDirty(Place()); }

void Graphic::SetColour(::Colour colour) {
    if (colour == _colour) return;
    _colour = colour;
    // A colour that is part of the mesh needs new triangles; otherwise a new tint is enough.
    Tell(_buildsColour ? Shape : Look);
}
void Graphic::SetRendererAlpha(float alpha) {
    if (alpha == _rendererAlpha) return;
    _rendererAlpha = alpha;
    Tell(Look);
}
void Graphic::SetMaterial(Ref<engine::Material> material) {
    if (material == _material) return;
    _material = std::move(material);
    Tell(Shape);
}

void Graphic::FadeAlpha(float to, float seconds) {
    // A new fade replaces the running one and starts from the present alpha, so nothing jumps.
    std::erase_if(graphics::fades, [this](const graphics::Fade& fade) { return fade.graphic.TryGet() == this; });
    // Also keeps a division by zero out of `Step`.
    if (seconds <= 0) return SetRendererAlpha(to);
    graphics::fades.push_back({this, _rendererAlpha, to, seconds, 0});
}

// ---- its look

Colour32 Graphic::Tint(float groupAlpha) const {
    ::Colour tint = _buildsColour ? ::Colour() : _colour;
    // Three alphas multiply: 0.8 of the colour, 0.5 of the renderer and 0.5 of the groups give
    // 0.2. Graphics that build their colour start from the default one, or theirs would count
    // twice.
    return tint.WithAlpha(tint.a * _rendererAlpha * groupAlpha);
}

void Graphic::BuildMesh() {
    _mesh.Clear();
    try {
        Build(_mesh);
        // A material chosen by `Build` goes before the one of the field.
        if (!_mesh.material) _mesh.material = _material;
        Owner().Each<IMeshEffect>(Own, OnlyActive, [&](IMeshEffect& effect) {
            auto* component = dynamic_cast<Switchable*>(&effect);
            // Effects that cannot be switched always apply.
            if (!component || component->Enabled()) effect.Change(_mesh, Place().Rect());
        });
    } catch (...) {
        _mesh.Clear();
        Tell::LogError(*this, "Build");
    }
    // Cleared after a failure too: the graphic stays empty until the next change of shape, instead
    // of failing again each frame.
    _changes &= static_cast<uint8_t>(~Shape);
    // The new triangles have yet to get their tint.
    _changes |= Look;
}

} // namespace engine
