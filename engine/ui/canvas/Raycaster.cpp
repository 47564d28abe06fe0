/*
 * Searches canvases and their elements from last to first, so that what is drawn later is found
 * first. An element has to pass every test in HitOn; where one fails, the search goes on to what
 * lies behind it, down to the next canvas.
 */
#include "engine/ui/canvas/Raycaster.h"

#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/canvas/Clip.h"
#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/canvas/PointerEvents.h"
#include "engine/ui/canvas/PointerRay.h"
#include "engine/ui/canvas/Surface.h"

namespace engine {

COMPONENT(Raycaster, PLACED(UiTransform), FIELD(_ignoreReversed), FIELD(_blockingObjects))

Ref<Graphic> Raycaster::HitAt(Vec2 screenPoint) {
    const std::vector<Canvas*>& canvases = Canvas::All();
    for (size_t i = canvases.size(); i-- > 0;)
        if (Graphic* hit = HitOn(*canvases[i], screenPoint)) return hit;
    return {};
}

// Asks the enabled filters on the object and its ancestors. After the first refusal the rest are
// not asked.
static bool FiltersAccept(const Object& object, Vec2 point, Camera* camera) {
    bool all = true;
    object.Each<IHitFilter>(Up, OnlyActive, [&](IHitFilter& filter) {
        auto& component = dynamic_cast<Component&>(filter);
        auto* switchable = dynamic_cast<Switchable*>(&component);
        if (all && (!switchable || switchable->Enabled()))
            Tell::Guard(component, "Accepts", [&] { all = filter.Accepts(point, camera); });
    });
    return all;
}

static bool IsInsideClips(const UiTransform& place, const PointerRay& ray) {
    // Starts at the parent: a clip cuts what lies below it, not the graphics on its own object,
    // just as Surface::Collect assigns clips.
    for (const UiTransform* at = place.ParentRect(); at; at = at->ParentRect())
        if (at->IsClip() && !ray.Hits(*at)) return false;
    return true;
}

Graphic* Raycaster::HitOn(Canvas& canvas, Vec2 screenPoint) {
    Ref<Raycaster> caster = canvas.Find<Raycaster>();
    if (!caster || !caster->Enabled()) return nullptr;
    PointerRay ray(screenPoint, canvas.Camera());
    // Order rebuilds a stale list first, so the search sees the present hierarchy even before the
    // canvas is drawn again.
    const std::vector<Surface::Shown>& order = canvas._surface->Order();
    for (size_t i = order.size(); i-- > 0;) {
        Graphic* graphic = order[i].graphic;
        // Particle systems and removed graphics have no graphic here. The tests that climb through
        // the ancestors come later, for the few elements under the point.
        if (!graphic || !graphic->Hit() || !ray.Hits(graphic->Place())) continue;
        if (caster->_ignoreReversed && !ray.SeesFront(graphic->Place())) continue;
        if (order[i].clip >= 0 && !IsInsideClips(graphic->Place(), ray)) continue;
        if (!CanvasGroup::TakesHits(graphic->Owner())) continue;
        if (FiltersAccept(graphic->Owner(), screenPoint, canvas.Camera())) return graphic;
    }
    return nullptr;
}

} // namespace engine
