// Children spread evenly around a circle or a part of it. `minAngle` leaves out a piece at the beginning, 360 −
// `maxAngle` one at the end.
#pragma once

#include "game/kit/layout/CircleLayoutGroup.h"

class UIRadialLayoutGroup : public CircleLayoutGroup {
public:
    bool Clockwise() const { return clockwise; }
    void SetClockwise(bool on) { Write(clockwise, on); }
    float MinAngle() const { return minAngle; }
    void SetMinAngle(float degrees) { Write(minAngle, degrees); }
    float MaxAngle() const { return maxAngle; }
    void SetMaxAngle(float degrees) { Write(maxAngle, degrees); }
    bool ChildWidthFromRadius() const { return childWidthFromRadius; }
    void SetChildWidthFromRadius(bool on) { Write(childWidthFromRadius, on); }
    float ChildWidthRadiusFactor() const { return childWidthRadiusFactor; }
    void SetChildWidthRadiusFactor(float factor) { Write(childWidthRadiusFactor, factor); }
    bool ChildHeightFromRadius() const { return childHeightFromRadius; }
    void SetChildHeightFromRadius(bool on) { Write(childHeightFromRadius, on); }
    float ChildHeightRadiusFactor() const { return childHeightRadiusFactor; }
    void SetChildHeightRadiusFactor(float factor) { Write(childHeightRadiusFactor, factor); }

protected:
    void PutOnCircle(const std::vector<engine::UiTransform*>& children) override;

private:
    Vec2 ChildSize(float step) const;

    bool clockwise = false;
    float minAngle = 0, maxAngle = 360;
    float startElementAngle = 0; // turns every child
    bool rotateElements = false; // turns each by its own angle too
    float maxWidthFactor = 360;  // the largest step that widths grow with
    bool childWidthFromRadius = false, childHeightFromRadius = false;
    float childWidthRadiusFactor = 0.01f, childHeightRadiusFactor = 0.0025f;
};
