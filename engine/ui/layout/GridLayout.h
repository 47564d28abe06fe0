// Children in cells of one size, row by row from the upper left.
#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

ENUM_HERE(GridConstraint,
          Flexible, // as many columns as the width holds
          Columns,  // `count` of them
          Rows)

class GridLayout : public LayoutGroup {
public:
    Vec2 CellSize() const { return _cellSize; }
    void SetCellSize(Vec2 size) { Set(_cellSize, size); }
    Vec2 Spacing() const { return _spacing; }
    void SetSpacing(Vec2 spacing) { Set(_spacing, spacing); }
    GridConstraint Constraint() const { return _constraint; }
    int Count() const { return _count; }
    void SetConstraint(GridConstraint constraint, int count);

protected:
    void InputHorizontal() override;
    void SetHorizontal() override;
    void InputVertical() override;
    void SetVertical() override;

private:
    int ColumnsIn(float width, int items) const;
    void Put(Axis axis);

    Vec2 _cellSize{100, 100}, _spacing;
    GridConstraint _constraint = GridConstraint::Flexible;
    int _count = 2;
};

} // namespace engine
