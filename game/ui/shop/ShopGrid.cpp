/*
 * Lays the cards out again only when the size of the view or the number of cards has changed.
 */
#include "game/ui/shop/ShopGrid.h"

COMPONENT(ShopGrid, FIELD(_grid), FIELD(_smallest), FIELD(_largest))

void ShopGrid::OnLateFrame() {
    engine::UiTransform& content = engine::UiTransform::Of(*_grid);
    if (content.ParentSize() == _view && content.ChildCount() == _cards) return;
    _view = content.ParentSize();
    _cards = content.ChildCount();
    if (_cards == 0) return;

    Vec2 gap = _grid->Spacing();
    int fitting = std::max(1, static_cast<int>((_view.x + gap.x) / (_smallest.x + gap.x)));
    // Fewest rows first, then cards spread evenly: if 3 fit and there are 4, that gives 2 rows and
    // 2 columns, not 3 and 1.
    int rows = (_cards + fitting - 1) / fitting, columns = (_cards + rows - 1) / rows;
    Vec2 cell{std::clamp((_view.x + gap.x) / static_cast<float>(columns) - gap.x, _smallest.x, _largest.x),
              std::clamp((_view.y + gap.y) / static_cast<float>(rows) - gap.y, _smallest.y, _largest.y)};
    _grid->SetConstraint(engine::GridConstraint::Columns, columns);
    _grid->SetCellSize(cell);
    // Never lower than the view; rows held at the smallest height can make it taller, and then it
    // scrolls.
    content.SetHeight(std::max(_view.y, static_cast<float>(rows) * (cell.y + gap.y) - gap.y));
}
