// What the two layout groups on a circle share: their radius, which children take part, and how each is put on the
// circle.
#pragma once

#include "engine/ui/layout/LayoutGroup.h"

class CircleLayoutGroup : public engine::LayoutGroup {
public:
    float Radius() const { return radius; }
    void SetRadius(float value) { Write(radius, value); }
    float StartAngle() const { return startAngle; }
    void SetStartAngle(float degrees) { Write(startAngle, degrees); }
    bool CustomRebuild() const { return customRebuild; } // every written property places the children at once
    void SetCustomRebuild(bool on);
    bool ExpandChildWidth() const { return expandChildWidth; }
    void SetExpandChildWidth(bool on) { Write(expandChildWidth, on); }
    float ChildWidthFactor() const { return childWidthFactor; }
    void SetChildWidthFactor(float factor) { Write(childWidthFactor, factor); }
    bool ExpandChildHeight() const { return expandChildHeight; }
    void SetExpandChildHeight(bool on) { Write(expandChildHeight, on); }
    float ChildHeight() const { return childHeight; }
    void SetChildHeight(float height) { Write(childHeight, height); }
    engine::UiTransform& SelfTransform() const { return Place(); }

    void OnValueChanged();  // places the children if `CustomRebuild` is set
    void CalculateRadial(); // places them in any case

protected:
    void OnEnabled() override;
    void OnFieldsWritten() override;
    void InputHorizontal() override { CalculateRadial(); }
    void InputVertical() override { CalculateRadial(); }

    virtual void PutOnCircle(const std::vector<engine::UiTransform*>& children) = 0;
    // Degrees, 0 = right, 90 = up. The size is written where the group expands it.
    void Put(engine::UiTransform& child, float angle, Vec2 size, engine::Driven also = engine::Driven::None);

    template <class T> void Write(T& field, const T& value) {
        if (field == value) return;
        Set(field, value);
        OnValueChanged();
    }

    float radius = 0, startAngle = 0;
    bool customRebuild = false;
    bool expandChildWidth = false, expandChildHeight = false;
    float childWidthFactor = 1, childHeight = 100;
};
