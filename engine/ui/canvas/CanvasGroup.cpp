/*
 * Links groups and clips to the `UiTransform` of their object while they are on, and tells the
 * canvases when the look below them changes. Questions about an element are answered by walking up
 * the parents and asking each linked group, so nothing is stored in the elements themselves. A
 * clip also watches its rectangle, because moving it changes what is visible.
 */
#include "engine/ui/canvas/CanvasGroup.h"

#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/Clip.h"

namespace engine {

COMPONENT(CanvasGroup, PLACED(UiTransform), FIELD(_alpha), FIELD(_interactable), FIELD(_blocksHits),
          FIELD(_ignoreParents))
COMPONENT(Clip, PLACED(UiTransform))

void CanvasGroup::OnEnabled() {
    UiTransform::Of(*this)._group = this;
    Canvas::LookChanged(UiTransform::Of(*this));
}
void CanvasGroup::OnDisabled() {
    UiTransform& place = UiTransform::Of(*this);
    // Another group may have taken the link since; that one has to stay.
    if (place._group == this) place._group = nullptr;
    Canvas::LookChanged(place);
}
void CanvasGroup::OnFieldsWritten() { Canvas::LookChanged(UiTransform::Of(*this)); }

void CanvasGroup::SetAlpha(float alpha) {
    // NaN or infinity would spoil the product for everything below.
    if (alpha == _alpha || !std::isfinite(alpha)) return;
    _alpha = alpha;
    // A group that is off has no link and so no effect; `OnEnabled` tells the canvases later.
    if (IsOn()) Canvas::LookChanged(UiTransform::Of(*this));
}
void CanvasGroup::SetIgnoreParents(bool on) {
    if (std::exchange(_ignoreParents, on) != on && IsOn()) Canvas::LookChanged(UiTransform::Of(*this));
}

// Asks the groups from an object upwards, up to the first one that ignores its parents. `ask` says whether to go on.
template <class Ask> void CanvasGroup::EachAbove(const Object& object, Ask ask) {
    for (auto* place = dynamic_cast<UiTransform*>(&object.Place()); place; place = place->ParentRect())
        if (CanvasGroup* group = place->_group)
            if (!ask(*group) || group->_ignoreParents) return;
}

float CanvasGroup::AlphaOf(const Object& object) {
    float alpha = 1;
    EachAbove(object, [&](CanvasGroup& group) {
        alpha *= group._alpha;
        return true;
    });
    return alpha;
}
bool CanvasGroup::LetsInteract(const Object& object) {
    bool all = true;
    // The assignment is result and answer in one: the first group that says no ends the walk, and
    // `all` stays false.
    EachAbove(object, [&](CanvasGroup& group) { return all = group._interactable; });
    return all;
}
bool CanvasGroup::TakesHits(const Object& object) {
    bool all = true;
    EachAbove(object, [&](CanvasGroup& group) { return all = group._blocksHits; });
    return all;
}

// ---- Clip

void Clip::OnEnabled() {
    UiTransform& place = UiTransform::Of(*this);
    place._clip = this;
    // From here on `OnRectChanged` is called, until `OnDisabled` ends the watch.
    WatchRect(place);
    Canvas::LookChanged(place);
}
void Clip::OnDisabled() {
    UiTransform& place = UiTransform::Of(*this);
    if (place._clip == this) place._clip = nullptr;
    UnwatchRect();
    Canvas::LookChanged(place);
}
void Clip::OnRectChanged(bool) { Canvas::LookChanged(UiTransform::Of(*this)); }

} // namespace engine
