/*
 * Gives layout groups their shared tools: finding the children that take part, storing the
 * measured content size and placing a child along one axis. Steps such as LineLayout's call Items
 * and SetContentSize to measure, then PutItem to write. PutItem notes in the child's `_driven`
 * what it decides, which UiTransform checks before it reports a resize. Enabling watches the
 * group's own rectangle; disabling ends the watch and clears those notes.
 */
#include "engine/ui/layout/LayoutGroup.h"

#include "engine/ui/layout/LayoutElement.h"

namespace engine {

COMPONENT(LayoutGroup, PLACED(UiTransform), FIELD(_padding), FIELD(_align))

std::vector<UiTransform*> LayoutGroup::Items() const {
    std::vector<UiTransform*> items;
    for (Transform* child : Component::Place().Children()) {
        if (!child->Owner().IsActive()) continue;
        Ref<LayoutElement> element = child->Owner().Find<LayoutElement>();
        if (element && element->Enabled() && element->Ignore()) continue;
        if (auto* rect = dynamic_cast<UiTransform*>(child)) items.push_back(rect);
    }
    return items;
}

void LayoutGroup::MarkDirty() {
    if (IsOn()) Layout::MarkDirty(Place());
}

void LayoutGroup::SetContentSize(Axis axis, LayoutSize size) {
    // One infinite or NaN value rejects the whole size, and the last accepted one stays.
    if (std::isfinite(size.minimum) && std::isfinite(size.preferred) && std::isfinite(size.flexible))
        _content[static_cast<int>(axis)] = size;
}

void LayoutGroup::Drives(UiTransform& child, Driven properties) { child._driven |= static_cast<uint16_t>(properties); }
void LayoutGroup::ReleaseDriven() {
    for (Transform* child : Component::Place().Children())
        if (auto* rect = dynamic_cast<UiTransform*>(child)) rect->_driven = 0;
}

void LayoutGroup::PutItem(UiTransform& child, Axis axis, float fromEdge, float size) {
    if (!std::isfinite(fromEdge) || !std::isfinite(size)) return;
    int i = static_cast<int>(axis);
    bool horizontal = axis == Axis::Horizontal;
    if (size < 0)
        size = child.Size()[i];
    else
        Drives(child, horizontal ? Driven::Width : Driven::Height);
    Drives(child, Driven::Anchors | (horizontal ? Driven::X : Driven::Y));

    // Tied to the left or top edge of the group.
    Vec2 min = child.AnchorMin(), max = child.AnchorMax(), delta = child.SizeDelta(),
         position = child.AnchoredPosition();
    min[i] = max[i] = horizontal ? 0 : 1;
    // With both anchors on one edge the delta is the whole size, so a child that was stretched
    // keeps its present size when none is given.
    delta[i] = size;
    // This places the pivot: 10 from the edge, size 100 and pivot 0.5 give 60 from the left, or
    // -60 from the top, as y grows upwards.
    position[i] = horizontal ? fromEdge + size * child.Pivot().x : -fromEdge - size * (1 - child.Pivot().y);
    child.SetAnchors(min, max);
    child.SetSizeDelta(delta);
    child.SetAnchoredPosition(position);
}

void LayoutGroup::OnEnabled() {
    WatchRect(Place());
    MarkDirty();
}
void LayoutGroup::OnDisabled() {
    UnwatchRect();
    ReleaseDriven();
    Layout::MarkDirty(Place()); // groups above no longer see its content
}
void LayoutGroup::OnRectChanged(bool resized) {
    if (resized) MarkDirty();
}

} // namespace engine
