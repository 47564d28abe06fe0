/*
 * Lays items out in equal cells, row by row, and reports the size they need. ColumnsIn decides the
 * number of columns for both measuring and placing. The height and the positions depend on
 * Place().Width(), so the width has to be settled before them.
 */
#include "engine/ui/layout/GridLayout.h"

#include "engine/maths/Maths.h"

namespace engine {

COMPONENT(GridLayout, BASE(LayoutGroup), FIELD(_cellSize), FIELD(_spacing), FIELD(_constraint), FIELD(_count))

void GridLayout::SetConstraint(GridConstraint constraint, int count) {
    Set(_constraint, constraint);
    Set(_count, std::max(count, 1));
}

// Rounds up: 7 items in 3 columns take 3 rows. The number of columns must not be zero.
static int GridRows(int items, int columns) { return (items + columns - 1) / columns; }
static float GridLength(int cells, float size, float spacing) {
    // No spacing follows the last cell: 3 cells of 100 with spacing 10 take 320.
    return cells > 0 ? static_cast<float>(cells) * (size + spacing) - spacing : 0;
}

int GridLayout::ColumnsIn(float width, int items) const {
    int count = std::max(_count, 1);
    if (_constraint == GridConstraint::Columns) return count;
    if (_constraint == GridConstraint::Rows) return std::max(GridRows(items, count), 1);
    float step = _cellSize.x + _spacing.x;
    // The added spacing makes up for the one the last cell lacks, and 0.001 saves an exact fit
    // from rounding: width 320 without padding gives 330.001 / 110, so 3 columns.
    float fitting = step > 0 ? (width - _padding.Size().x + _spacing.x + 0.001f) / step : 1;
    // Clamped before the cast, as a float too large for an int has no defined result.
    return static_cast<int>(std::clamp(fitting, 1.f, static_cast<float>(std::max(items, 1))));
}

void GridLayout::InputHorizontal() {
    int items = static_cast<int>(Items().size());
    bool flexible = _constraint == GridConstraint::Flexible;
    int least = flexible ? std::min(items, 1) : std::min(ColumnsIn(0, items), items);
    // A flexible grid can shrink to one column but asks for a nearly square one: 10 items want 4
    // columns.
    int wanted = flexible ? static_cast<int>(std::ceil(std::sqrt(static_cast<float>(items)))) : least;
    float padding = _padding.Size().x;
    SetContentSize(Axis::Horizontal, {padding + GridLength(least, _cellSize.x, _spacing.x),
                                      padding + GridLength(wanted, _cellSize.x, _spacing.x)});
}
void GridLayout::InputVertical() {
    int items = static_cast<int>(Items().size());
    float height =
        _padding.Size().y + GridLength(GridRows(items, ColumnsIn(Place().Width(), items)), _cellSize.y, _spacing.y);
    SetContentSize(Axis::Vertical, {height, height});
}

void GridLayout::SetHorizontal() { Put(Axis::Horizontal); }
void GridLayout::SetVertical() { Put(Axis::Vertical); }

void GridLayout::Put(Axis axis) {
    std::vector<UiTransform*> items = Items();
    int count = static_cast<int>(items.size()), columns = ColumnsIn(Place().Width(), count);
    bool horizontal = axis == Axis::Horizontal;
    int i = static_cast<int>(axis), cells = horizontal ? std::min(columns, count) : GridRows(count, columns);
    // May be negative when the cells do not fit; the alignment then shares out the overflow.
    float left = Place().Size()[i] - _padding.Size()[i] - GridLength(cells, _cellSize[i], _spacing[i]);
    float from =
        horizontal ? _padding.left + left * AlignShare(_align).x : _padding.top + left * (1 - AlignShare(_align).y);
    for (int n = 0; n < count; n++) {
        // Rows are filled first even when their number is fixed: 7 items in 2 rows get 4 columns,
        // and item 5 lands in column 1 of row 1.
        auto cell = static_cast<float>(horizontal ? n % columns : n / columns);
        PutItem(*items[static_cast<size_t>(n)], axis, from + cell * (_cellSize[i] + _spacing[i]), _cellSize[i]);
    }
}

} // namespace engine
