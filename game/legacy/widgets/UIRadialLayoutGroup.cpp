/*
 * Places children at equal steps from a start angle and derives their common size from the step
 * and, if asked, the radius.
 */
#include "game/legacy/widgets/UIRadialLayoutGroup.h"

COMPONENT(UIRadialLayoutGroup, BASE(CircleLayoutGroup), FIELD(clockwise), FIELD(minAngle), FIELD(maxAngle),
          FIELD(startElementAngle), FIELD(rotateElements), FIELD(maxWidthFactor), FIELD(childWidthFromRadius),
          FIELD(childHeightFromRadius), FIELD(childWidthRadiusFactor), FIELD(childHeightRadiusFactor))

void UIRadialLayoutGroup::PutOnCircle(const std::vector<engine::UiTransform*>& children) {
    float count = static_cast<float>(children.size());
    // Leaves out the gap from the last child back to the first, so they don't meet on a full
    // circle: four children span 270 degrees.
    float span = 360 / count * (count - 1);
    // Neither cut can exceed the span. With `maxAngle` 180 and four children the trim is 180, and
    // the step (270 - 180) / 3 = 30.
    float first = std::min(minAngle, span), trim = std::min(360 - maxAngle, span);
    float step = count > 1 ? (span - first - trim) / (count - 1) : maxWidthFactor; // one child alone takes the widest
    Vec2 size = ChildSize(std::min(step, maxWidthFactor));
    float angle = startAngle + first;
    for (engine::UiTransform* child : children) {
        Put(*child, angle, size, rotateElements ? engine::Driven::Rotation : engine::Driven::None);
        child->SetLocalEuler({0, 0, rotateElements ? angle + startElementAngle : startElementAngle});
        // Clockwise means falling angles from the same first one.
        angle += clockwise ? -step : step;
    }
}

Vec2 UIRadialLayoutGroup::ChildSize(float step) const {
    float width = childWidthFactor * step, height = childHeight;
    // At radius 200 the default factors double the width and halve the height.
    return {childWidthFromRadius ? width * radius * childWidthRadiusFactor : width,
            childHeightFromRadius ? height * radius * childHeightRadiusFactor : height};
}
