/*
 * Keeps a list of places whose layout is stale and redoes them together; the code of LayoutElement
 * and FitContent, which feed that pass, is here too. MarkDirty climbs to the outermost place to
 * redo and lists it once; Run empties the list and hands each root that is still active to
 * Rebuild. Rebuild gathers the groups and fits under the root, measures from the leaves up and
 * writes from the root down, for widths first and then for heights. Meanwhile MarkDirty ignores
 * calls, so the pass does not list its own writes.
 */
#include "engine/ui/layout/Layout.h"

#include "engine/core/Frame.h"
#include "engine/ui/layout/FitContent.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

COMPONENT(LayoutElement, PLACED(UiTransform), FIELD(_ignore), FIELD(_minimum), FIELD(_preferred), FIELD(_flexible))
COMPONENT(FitContent, PLACED(UiTransform), FIELD(_width), FIELD(_height))

namespace layout {

static std::vector<Ref<UiTransform>> dirty; // outermost places that have to be laid out
static int running = 0;
static const AppPart part(
    "layout", [] {}, [] { dirty.clear(); });

template <class T> static T* EnabledOn(const UiTransform& place) {
    Ref<T> found = place.Owner().Find<T>();
    return found && found->Enabled() ? found.Get() : nullptr;
}
static bool LaysOut(const UiTransform& place) { return EnabledOn<LayoutGroup>(place) || EnabledOn<FitContent>(place); }

struct Step {
    FitContent* fit;
    LayoutGroup* group;
};
// Parents enter the list before their children, so reading it backwards visits children first. The
// descent goes on through places that lay out nothing, while an inactive child is left out with
// everything under it.
static void Collect(const UiTransform& place, std::vector<Step>& steps) {
    Step step{EnabledOn<FitContent>(place), EnabledOn<LayoutGroup>(place)};
    if (step.fit || step.group) steps.push_back(step);
    for (Transform* child : place.Children())
        if (auto* rect = dynamic_cast<UiTransform*>(child); rect && rect->Owner().IsActive()) Collect(*rect, steps);
}

} // namespace layout

bool Layout::IsRunning() { return layout::running > 0; }

void Layout::MarkDirty(const UiTransform& place) {
    if (IsRunning()) return;
    const UiTransform* root = nullptr;
    // For a text in a row in a column in a plain panel, root moves from the row to the column, and
    // the panel ends the climb. Only the starting place may lay out nothing without stopping the
    // search.
    for (const UiTransform* at = &place; at; at = at->ParentRect()) {
        if (layout::LaysOut(*at))
            root = at;
        else if (at != &place)
            break;
    }
    if (!root || root->_layoutListed) return;
    root->_layoutListed = true;
    layout::dirty.push_back(const_cast<UiTransform*>(root));
}

void Layout::ChildrenChanged(const UiTransform& place) {
    if (layout::LaysOut(place)) MarkDirty(place);
}

bool Layout::Run() {
    if (layout::dirty.empty()) return false;
    std::vector<Ref<UiTransform>> roots = std::exchange(layout::dirty, {});
    for (const Ref<UiTransform>& root : roots) {
        if (!root) continue;
        root->_layoutListed = false;
        if (root->Owner().IsActiveInHierarchy()) Rebuild(*root);
    }
    return true;
}

void Layout::Rebuild(UiTransform& rect) {
    std::vector<layout::Step> steps;
    layout::Collect(rect, steps);
    // A counter instead of a flag lets a Rebuild called from inside a step finish without ending
    // the outer pass. What the steps throw is caught in `guarded`, so the matching decrement is
    // reached.
    layout::running++;
    auto guarded = [](auto* part, auto call) {
        if (!part || part->IsDestroyed()) return;
        try {
            call(*part);
        } catch (...) {
            Tell::LogError(*part, "layout");
        }
    };
    for (Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        bool horizontal = axis == Axis::Horizontal;
        for (size_t i = steps.size(); i-- > 0;)
            guarded(steps[i].group,
                    [&](LayoutGroup& group) { horizontal ? group.InputHorizontal() : group.InputVertical(); });
        for (const layout::Step& step : steps) {
            // The fit comes before the group of the same object, so the group places its children
            // in the size just fitted.
            guarded(step.fit, [&](FitContent& fit) { fit.Fit(axis); });
            guarded(step.group, [&](LayoutGroup& group) { horizontal ? group.SetHorizontal() : group.SetVertical(); });
        }
    }
    layout::running--;
}

LayoutSize Layout::ContentSize(const UiTransform& place, Axis axis) {
    LayoutSize size;
    place.Owner().Each<ILayoutSized>(Own, OnlyActive, [&](ILayoutSized& sized) {
        auto* component = dynamic_cast<Switchable*>(&sized);
        if (component && !component->Enabled()) return;
        LayoutSize one = sized.ContentSize(axis);
        size = {std::max(size.minimum, one.minimum), std::max(size.preferred, one.preferred),
                std::max(size.flexible, one.flexible)};
    });
    if (auto* element = layout::EnabledOn<LayoutElement>(place)) {
        int i = static_cast<int>(axis);
        if (element->Minimum()[i] >= 0) size.minimum = element->Minimum()[i];
        if (element->Preferred()[i] >= 0) size.preferred = element->Preferred()[i];
        if (element->Flexible()[i] >= 0) size.flexible = element->Flexible()[i];
    }
    // A text that wants 80 under an element with minimum 100 and no preferred size ends up
    // preferring 100. LineLayout needs this order of the two when it clamps.
    size.preferred = std::max(size.preferred, size.minimum);
    return size;
}

// ---- what an element says about its room

void LayoutElement::Tell() { Layout::MarkDirty(UiTransform::Of(*this)); }
void LayoutElement::SetIgnore(bool ignore) {
    if (std::exchange(_ignore, ignore) != ignore) Tell();
}
void LayoutElement::SetMinimum(Vec2 size) {
    if (std::exchange(_minimum, size) != size) Tell();
}
void LayoutElement::SetPreferred(Vec2 size) {
    if (std::exchange(_preferred, size) != size) Tell();
}
void LayoutElement::SetFlexible(Vec2 share) {
    if (std::exchange(_flexible, share) != share) Tell();
}

void FitContent::OnEnabled() {
    WatchRect(UiTransform::Of(*this));
    Layout::MarkDirty(UiTransform::Of(*this));
}
void FitContent::OnDisabled() {
    UnwatchRect();
    Layout::MarkDirty(UiTransform::Of(*this));
}
void FitContent::OnRectChanged(bool resized) {
    auto& place = UiTransform::Of(*this);
    if (resized && place.Width() != _widthThen) Layout::MarkDirty(place);
}
void FitContent::SetFits(bool width, bool height) {
    _width = width;
    _height = height;
    if (IsOn()) OnEnabled();
}
void FitContent::Fit(Axis axis) {
    auto& place = UiTransform::Of(*this);
    // Widths are settled by now, so this is the width the height was worked out for. OnRectChanged
    // compares against it, and a change of height alone lists nothing.
    if (axis == Axis::Vertical) _widthThen = place.Width();
    if (!(axis == Axis::Horizontal ? _width : _height)) return;
    Vec2 size = place.Size();
    size[static_cast<int>(axis)] = Layout::ContentSize(place, axis).preferred;
    place.SetSize(size);
}

} // namespace engine
