/*
 * Offers the Escape key to the listening components one by one, from the front backwards, until
 * one takes it. Dispatch gathers them from every scene root, sorts them by the layer of their
 * canvas and walks the list in reverse. Hears skips those that are disabled or take no hits, so
 * the key falls through to the next one. PressFor asks in the same way but stays within one
 * screen, so it needs no layers.
 */
#include "engine/ui/widgets/BackKey.h"

#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/input/Input.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"

#include <ranges>

namespace engine {

COMPONENT(BackKey, EVENT(OnPress, "back"))

namespace backKey {

static const Frame::Hook dispatch(Step::Pointers, &BackKey::Dispatch, 1);

// Counts up from the lowest canvas; what lies on none comes before all.
static ptrdiff_t LayerOf(const Object& object) {
    const std::vector<Canvas*>& canvases = Canvas::All();
    for (Ref<Canvas> canvas = Canvas::Of(object); canvas;) {
        if (auto found = std::ranges::find(canvases, canvas.Get()); found != canvases.end())
            return found - canvases.begin();
        // A canvas that is not in the list takes the layer of the one around it.
        Ref<Object> outside = canvas->Owner().Parent(); // it is drawn with the next one
        canvas = outside ? Canvas::Of(*outside) : Ref<Canvas>();
    }
    return -1;
}

static bool Hears(IBackKey& hearer) {
    auto& component = dynamic_cast<Component&>(hearer);
    auto* switchable = dynamic_cast<Switchable*>(&component);
    if ((switchable && !switchable->Enabled()) || !CanvasGroup::TakesHits(component.Owner())) return false;
    bool taken = true; // also by one that fails
    Tell::Guard(component, "OnBackKey", [&] { taken = hearer.OnBackKey(); });
    return taken;
}

} // namespace backKey

void BackKey::Dispatch() {
    if (!Input::KeyDown(Key::Escape)) return;
    std::vector<std::pair<ptrdiff_t, Ref<IBackKey>>> hearers; // in drawing order, once they are sorted by layer
    for (const Ref<Object>& root : Scenes::Roots())
        for (const Ref<IBackKey>& hearer : root->All<IBackKey>(Down))
            hearers.emplace_back(backKey::LayerOf(dynamic_cast<Component&>(*hearer).Owner()), hearer);
    // The sort has to be stable: hearers on the same layer keep their tree order, so in reverse
    // the later one is asked first.
    std::ranges::stable_sort(hearers, {}, [](const auto& entry) { return entry.first; });
    for (const auto& [layer, hearer] : std::views::reverse(hearers))
        if (hearer && backKey::Hears(*hearer)) return;
}

void BackKey::PressFor(Object& screen) {
    for (const Ref<IBackKey>& hearer : std::views::reverse(screen.All<IBackKey>(Down)))
        if (hearer && backKey::Hears(*hearer)) return;
}

bool BackKey::OnBackKey() {
    // A locked button does not click, yet the key still counts as taken.
    if (Ref<Button> button = Find<Button>()) button->Press();
    OnPress();
    return true;
}

void BackKey::EndAt(Object& screen) {
    // Any hearer already on the object will do, even an inactive one, so repeated calls add
    // nothing.
    if (!screen.Find<IBackKey>(Own, AlsoInactive)) screen.Add<BackKey>();
}

} // namespace engine
