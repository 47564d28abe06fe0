// Children in a row or a column. A child keeps its own size, unless its LayoutElement, its FitContent or `expand` says
// otherwise: expanding shares what is left over along the line, and fills the line across it.
#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

ENUM_HERE(Expand, none, width, height, both)

class LineLayout : public LayoutGroup {
public:
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Set(_spacing, spacing); }
    engine::Expand Expand() const { return _expand; }
    void SetExpand(engine::Expand expand) { Set(_expand, expand); }

protected:
    virtual Axis Along() const = 0;
    void InputHorizontal() override { Measure(Axis::Horizontal); }
    void SetHorizontal() override { Put(Axis::Horizontal); }
    void InputVertical() override { Measure(Axis::Vertical); }
    void SetVertical() override { Put(Axis::Vertical); }

    float _spacing = 0;
    engine::Expand _expand = engine::Expand::none;

private:
    struct Wish {
        LayoutSize size;
        bool decided = false; // the group writes this size
    };
    bool Expands(Axis axis) const;
    Wish WishOf(const UiTransform& child, Axis axis) const;
    void Measure(Axis axis);
    void Put(Axis axis);
    void PutAlong(const std::vector<UiTransform*>& items);
    void PutAcross(const std::vector<UiTransform*>& items);
};

class HorizontalLayout : public LineLayout {
protected:
    Axis Along() const override { return Axis::Horizontal; }
};

class VerticalLayout : public LineLayout {
protected:
    Axis Along() const override { return Axis::Vertical; }
};

} // namespace engine
