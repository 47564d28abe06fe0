/*
 * Places the children of a group on a circle, while the derived class chooses their angles in
 * PutOnCircle and calls Put for each. Enabling and layout passes always place them; a changed
 * property does so only with customRebuild set.
 */
#include "game/kit/layout/CircleLayoutGroup.h"

COMPONENT(CircleLayoutGroup, BASE(engine::LayoutGroup), FIELD(radius), FIELD(startAngle), FIELD(customRebuild),
          FIELD(expandChildWidth), FIELD(expandChildHeight), FIELD(childWidthFactor), FIELD(childHeight),
          HANDLER(OnValueChanged), HANDLER(CalculateRadial))

void CircleLayoutGroup::SetCustomRebuild(bool on) {
    customRebuild = on;
    OnValueChanged();
}

void CircleLayoutGroup::OnValueChanged() {
    if (customRebuild) CalculateRadial();
}

void CircleLayoutGroup::OnEnabled() {
    LayoutGroup::OnEnabled();
    CalculateRadial();
}

void CircleLayoutGroup::OnFieldsWritten() {
    LayoutGroup::OnFieldsWritten();
    OnValueChanged();
}

void CircleLayoutGroup::CalculateRadial() {
    std::vector<engine::UiTransform*> children = Items();
    // Comes before the early return, so a group that has lost its last child also lets go of what
    // it drove.
    ReleaseDriven();
    if (children.empty()) return;
    // The group is as wide and high as the circle: radius 50 gives 100 by 100.
    Place().SetSizeDelta(Vec2(2 * radius));
    PutOnCircle(children);
}

void CircleLayoutGroup::Put(engine::UiTransform& child, float angle, Vec2 size, engine::Driven also) {
    using enum engine::Driven;
    Drives(child,
           Position | Anchors | Pivot | (expandChildWidth ? Width : None) | (expandChildHeight ? Height : None) | also);
    child.SetPivot(Vec2(0.5f));
    child.SetAnchors(Vec2(0.5f));
    // With radius 100, angle 0 gives (100, 0) and angle 90 gives (0, 100).
    child.SetLocalPosition({radius * std::cos(angle * Radians), radius * std::sin(angle * Radians), 0});
    Vec2 own = child.SizeDelta();
    child.SetSizeDelta({expandChildWidth ? size.x : own.x, expandChildHeight ? size.y : own.y});
}
