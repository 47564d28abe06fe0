// Children on an arc, a fixed angle apart, with the middle of the arc at `startAngle`, clockwise.
#pragma once

#include "game/kit/layout/CircleLayoutGroup.h"

class UIArcLayoutGroup : public CircleLayoutGroup {
public:
    UIArcLayoutGroup() { startAngle = 90; }
    float AngleOffset() const { return angleOffset; } // degrees between neighbours
    void SetAngleOffset(float degrees) { Write(angleOffset, degrees); }

protected:
    void PutOnCircle(const std::vector<engine::UiTransform*>& children) override;

private:
    float angleOffset = 30;
};
