/*
 * Shows a long list through a few reused cells. `Begin` makes the cells and subscribes to the
 * scroll view; after that the derived `OnScrolled` decides when a cell is far enough out of sight
 * and calls `Recycle`. `_listItems` stays in screen order and `_positionIndex` is the element of
 * its last cell, from which the others follow by counting back. `scrollRect` and `grid` must be
 * set before `Begin`, which measures them.
 */
#include "game/kit/widgets/RecyclingList.h"

#include "engine/maths/Maths.h"

void RecyclingList::Begin(int elementsCount, const Ref<engine::Object>& prefab, Fill callback) {
    Clear();
    _prefab = prefab;
    numElements = elementsCount;
    _callback = std::move(callback);
    // A view of 500 with a pitch of 120 holds 4.17 cells, rounded to 4, so 6 are kept.
    _minElements = engine::RoundToInt(ViewLength() / Pitch()) + 2;
    MakeCells();
    _initialized = true;
    _lastPosition = scrollRect->Position();
    scrollRect->OnChange.Subscribe(this, &RecyclingList::OnScrolled);
    SizeBar();
    if (Bar()) Bar()->SetValue(1);
}

void RecyclingList::Clear() {
    // Without this, a second `Begin` on the same scroll view would add another subscription to the
    // first.
    if (scrollRect) scrollRect->OnChange.Unsubscribe(this);
    for (const Ref<engine::Object>& cell : _listItems)
        if (cell) cell->DestroyNow();
    _listItems.clear();
}

void RecyclingList::MakeCells() {
    int count = std::min(numElements, _minElements);
    for (int i = 0; i < count; i++) {
        Ref<engine::Object> cell = _prefab->Copy({.parent = &grid->Owner()});
        cell->SetActive(true);
        _listItems.push_back(cell);
        FillCell(_listItems.size() - 1, i);
    }
    // An empty list gives 0 here, not -1.
    _positionIndex = std::max(0, count - 1);
}

void RecyclingList::FillCell(size_t cell, int element) {
    if (_callback) _callback(*_listItems[cell], element);
}

void RecyclingList::Recycle(bool toEnd) {
    Vec2 shift = _axis == engine::Axis::Vertical ? Vec2(0, -Pitch()) : Vec2(Pitch(), 0);
    // Taking the first cell away lets the others close up by one pitch, up or to the left; moving
    // the content down or to the right by as much cancels that. Towards the front both are
    // reversed.
    scrollRect->Content()->SetAnchoredPosition(scrollRect->Content()->AnchoredPosition() + (toEnd ? shift : -shift));
    if (toEnd) {
        std::rotate(_listItems.begin(), _listItems.begin() + 1, _listItems.end());
        _listItems.back()->Place().SetSiblingIndex(grid->Place().ChildCount());
        FillCell(_listItems.size() - 1, ++_positionIndex);
    } else {
        std::rotate(_listItems.begin(), _listItems.end() - 1, _listItems.end());
        _listItems.front()->Place().SetSiblingIndex(0);
        // The element before the first one shown: with 6 cells ending on 9, the first shows 4, so
        // the moved cell gets 9 - 6 = 3 and the last one is then 8.
        FillCell(0, _positionIndex-- - _minElements);
    }
}

void RecyclingList::Refresh() {
    int count = static_cast<int>(_listItems.size());
    // Fewer cells than a full set means that they show the whole list, so it starts again from
    // element 0 with the content at its origin. Otherwise the place is kept, but pulled back if
    // the list has become shorter.
    if (count < _minElements) {
        _positionIndex = std::max(0, count - 1);
        if (scrollRect) scrollRect->Content()->SetAnchoredPosition({});
    } else
        _positionIndex = std::min(_positionIndex, numElements - 1);
    // Counts back from the last cell: with 6 cells and a list cut to 15 elements while showing the
    // 20th, the last becomes 14 and the first 9.
    for (int i = 0; i < count; i++) FillCell(static_cast<size_t>(i), _positionIndex - (count - 1) + i);
}

void RecyclingList::SetElementsCount(int elementsCount) {
    numElements = elementsCount;
    if (!_initialized) {
        Log::Error("Carousel is not initialized, call Init() first.");
        return;
    }
    // With the number of cells unchanged, they keep what they show until `Refresh`: going from 50
    // elements to 60 fills nothing anew.
    if (static_cast<size_t>(std::min(numElements, _minElements)) == _listItems.size()) return;
    for (const Ref<engine::Object>& cell : _listItems) cell->DestroyNow();
    _listItems.clear();
    MakeCells();
}

Rect RecyclingList::BoundsOf(size_t cell) const {
    Rect view = scrollRect->ViewRect(),
         bounds = engine::UiTransform::Of(*_listItems[cell]).BoundsIn(scrollRect->Viewport());
    // Here y is taken from the view's upper edge and grows upwards, so a cell inside the view has
    // a negative y.
    return {bounds.x - view.x, bounds.y - view.Max().y, bounds.width, bounds.height};
}

float RecyclingList::Pitch() const {
    int axis = static_cast<int>(_axis);
    // Never below 1, because the number of cells and the bar's size are found by dividing by it.
    return std::max(1.f, grid->CellSize()[axis] + grid->Spacing()[axis]);
}

float RecyclingList::ViewLength() const { return scrollRect->ViewRect().Size()[static_cast<int>(_axis)]; }

const Ref<engine::Scrollbar>& RecyclingList::Bar() const {
    return _axis == engine::Axis::Vertical ? scrollRect->VerticalBar() : scrollRect->HorizontalBar();
}

void RecyclingList::SizeBar() {
    if (Bar())
        Bar()->SetSize(numElements > 0 ? std::min(1.f, ViewLength() / (Pitch() * static_cast<float>(numElements))) : 1);
}

void RecyclingList::ShowBar() {
    if (!Bar()) return;
    int axis = static_cast<int>(_axis);
    const engine::UiTransform& content = *scrollRect->Content();
    float whole = Pitch() * static_cast<float>(numElements), hidden = ViewLength() - whole;
    float below = _axis == engine::Axis::Vertical ? ViewLength() : 0; // the view's lower edge, from its upper one
    float at = content.AnchoredPosition()[axis] - content.Size()[axis] -
               Pitch() * static_cast<float>(numElements - _positionIndex) + below;
    SizeBar();
    // A list that fits the view has no hidden length to divide by, and the bar keeps its value.
    if (hidden < 0) Bar()->SetValue(at / hidden);
}
