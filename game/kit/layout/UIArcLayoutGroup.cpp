/*
 * Spaces children evenly around the start angle.
 */
#include "game/kit/layout/UIArcLayoutGroup.h"

COMPONENT(UIArcLayoutGroup, BASE(CircleLayoutGroup), FIELD(angleOffset))

void UIArcLayoutGroup::PutOnCircle(const std::vector<engine::UiTransform*>& children) {
    // Three children at 30 degrees around 90 stand at 120, 90 and 60.
    float angle = startAngle + angleOffset * static_cast<float>(children.size() - 1) * 0.5f;
    for (engine::UiTransform* child : children) {
        Put(*child, angle, {angleOffset * childWidthFactor, childHeight});
        angle -= angleOffset;
    }
}
