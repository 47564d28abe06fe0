/*
 * Places children one after another along a line and aligns or fills them across it. Measure runs
 * first for an axis and stores the sum of the children's wishes along the line, or the largest
 * across it; PutAlong then reads that stored total to divide the real room. Both stages ask WishOf
 * again for each child, so its answer decides what is measured as well as what is written. A child
 * whose size is not decided here is moved but not resized.
 */
#include "engine/ui/layout/LineLayout.h"

#include "engine/maths/Maths.h"
#include "engine/ui/layout/FitContent.h"
#include "engine/ui/layout/LayoutElement.h"

namespace engine {

COMPONENT(LineLayout, BASE(LayoutGroup), FIELD(_spacing), FIELD(_expand))
COMPONENT(HorizontalLayout, BASE(LineLayout))
COMPONENT(VerticalLayout, BASE(LineLayout))

bool LineLayout::Expands(Axis axis) const {
    return _expand == engine::Expand::both ||
           _expand == (axis == Axis::Horizontal ? engine::Expand::width : engine::Expand::height);
}

// What a child wants along an axis. Its own size counts as long as nobody else decides it.
LineLayout::Wish LineLayout::WishOf(const UiTransform& child, Axis axis) const {
    int i = static_cast<int>(axis);
    Ref<LayoutElement> element = child.Owner().Find<LayoutElement>();
    Ref<FitContent> fit = child.Owner().Find<FitContent>();
    bool fits = fit && fit->Enabled() && (axis == Axis::Horizontal ? fit->FitsWidth() : fit->FitsHeight());
    bool asks = element && element->Enabled() && (element->Preferred()[i] >= 0 || element->Flexible()[i] > 0);
    Wish wish;
    wish.decided = fits || asks || Expands(axis);
    if (!wish.decided) {
        float own = child.Size()[i];
        // A child 60 wide with a minimum of 80 is written as 80, though its element asks for
        // nothing else.
        if (element && element->Enabled() && element->Minimum()[i] > own)
            own = element->Minimum()[i], wish.decided = true;
        wish.size = {own, own, 0};
        return wish;
    }
    // A child that only expands skips this and starts from 0, not from its own size. Three such
    // children in a room of 300 without spacing or padding get 100 each.
    if (fits || (element && element->Enabled())) wish.size = Layout::ContentSize(child, axis);
    if (Expands(axis)) wish.size.flexible = std::max(wish.size.flexible, 1.f);
    return wish;
}

void LineLayout::Measure(Axis axis) {
    std::vector<UiTransform*> items = Items();
    LayoutSize total;
    for (UiTransform* item : items) {
        LayoutSize one = WishOf(*item, axis).size;
        if (axis == Along()) {
            total = {total.minimum + one.minimum, total.preferred + one.preferred, total.flexible + one.flexible};
        } else {
            total = {std::max(total.minimum, one.minimum), std::max(total.preferred, one.preferred),
                     std::max(total.flexible, one.flexible)};
        }
    }
    float around = _padding.Size()[static_cast<int>(axis)];
    // Three children of 50 with spacing 10 and padding 5 on both sides come to 150 + 20 + 10 =
    // 180. The check for an empty list keeps the unsigned `size() - 1` from wrapping round.
    if (axis == Along() && !items.empty()) around += _spacing * static_cast<float>(items.size() - 1);
    SetContentSize(axis, {total.minimum + around, total.preferred + around, total.flexible});
}

void LineLayout::Put(Axis axis) {
    std::vector<UiTransform*> items = Items();
    if (items.empty()) return;
    if (axis == Along())
        PutAlong(items);
    else
        PutAcross(items);
}

void LineLayout::PutAlong(const std::vector<UiTransform*>& items) {
    Axis axis = Along();
    int i = static_cast<int>(axis);
    const LayoutSize& all = _content[i];
    // The stored total already holds padding and spacing, so it is compared with the full size of
    // the group.
    float room = Place().Size()[i], left = room - all.preferred;
    // Too little room: everyone gives way between preferred and minimum. Too much: the flexible ones share it.
    float squeeze =
        left < 0 && all.preferred > all.minimum ? Clamp01((room - all.minimum) / (all.preferred - all.minimum)) : 1;
    float share = left > 0 && all.flexible > 0 ? left / all.flexible : 0;
    float at = axis == Axis::Horizontal ? _padding.left : _padding.top;
    if (left > 0 && all.flexible <= 0)
        at += left * (axis == Axis::Horizontal ? AlignShare(_align).x : 1 - AlignShare(_align).y);
    for (UiTransform* item : items) {
        Wish wish = WishOf(*item, axis);
        // In a room of 200 with a total minimum of 100 and preferred 300, squeeze is 0.5, and a
        // child between 20 and 60 gets 40. Below the total minimum squeeze stays 0, and the
        // children run past the far edge.
        float size =
            wish.size.minimum + (wish.size.preferred - wish.size.minimum) * squeeze + wish.size.flexible * share;
        PutItem(*item, axis, at, wish.decided ? size : -1);
        at += size + _spacing;
    }
}

void LineLayout::PutAcross(const std::vector<UiTransform*>& items) {
    Axis axis = Along() == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal;
    int i = static_cast<int>(axis);
    float from = axis == Axis::Horizontal ? _padding.left : _padding.top;
    float room = Place().Size()[i] - _padding.Size()[i];
    float share = axis == Axis::Horizontal ? AlignShare(_align).x : 1 - AlignShare(_align).y;
    for (UiTransform* item : items) {
        Wish wish = WishOf(*item, axis);
        // A flexible child fills the room even beyond its preferred size; another decided one
        // stops there. An undecided child keeps its size, even where that is more than the room.
        float size = wish.size.flexible > 0 ? std::max(room, wish.size.minimum)
                     : wish.decided         ? std::clamp(room, wish.size.minimum, wish.size.preferred)
                                            : wish.size.preferred;
        PutItem(*item, axis, from + (room - size) * share, wish.decided ? size : -1);
    }
}

} // namespace engine
