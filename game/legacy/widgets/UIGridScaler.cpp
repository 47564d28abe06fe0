/*
 * Shares the parent's length along the constrained axis among the cells, after taking off spacing
 * and padding.
 */
#include "game/legacy/widgets/UIGridScaler.h"

COMPONENT(UIGridScaler, FIELD(_grid), FIELD(_saveProprtion), FIELD(_parent), HANDLER(SetSize))

void UIGridScaler::OnStarted() {
    if (!_grid) _grid = Find<engine::GridLayout>();
    if (!_grid) return;
    if (!_parent) _parent = engine::UiTransform::Of(*this).ParentRect();
    SetSize();
}

void UIGridScaler::SetSize() {
    if (_grid && _parent) _grid->SetCellSize(FittingCell());
}

Vec2 UIGridScaler::FittingCell() const {
    Vec2 cell = _grid->CellSize();
    int axis = _grid->Constraint() == engine::GridConstraint::Columns ? 0 : 1;
    // At least one, since the count divides the length below.
    float count = static_cast<float>(std::max(1, _grid->Count()));
    // A flexible grid has no fixed count to divide by.
    if (_grid->Constraint() == engine::GridConstraint::Flexible) return cell;
    // A width of 500, four columns, spacing 10 and padding 30 in all give (500 - 30 - 30) / 4 =
    // 110.
    float length =
        (_parent->Size()[axis] - _grid->Spacing()[axis] * (count - 1) - _grid->Padding().Size()[axis]) / count;
    // A 50 by 100 cell then becomes 110 by 220, or 110 by 100 when the shape is not kept.
    if (_saveProprtion && cell[axis] != 0) return cell * (length / cell[axis]);
    cell[axis] = length;
    return cell;
}
