// What the two carousels share: a scroll view whose few cells stand for a list of any length. A cell that leaves the
// view moves to the other end and is filled anew by the callback. The grid has one column or one row.
#pragma once

#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/widgets/ScrollView.h"

#include <functional>

class RecyclingList : public engine::Behaviour {
public:
    using Fill = std::function<void(engine::Object& cell, int element)>;

    void Refresh(); // fills every cell again
    void SetElementsCount(int elementsCount);
    bool Initialized() const { return _initialized; }

protected:
    explicit RecyclingList(engine::Axis axis) : _axis(axis) {}

    void Begin(int elementsCount, const Ref<engine::Object>& prefab, Fill callback);
    void Clear();
    void MakeCells();
    void Recycle(bool toEnd); // moves a cell from one end to the other, and the content so that nothing seems to move
    void FillCell(size_t cell, int element);

    virtual void OnScrolled() = 0;
    bool CanScroll() const { return _initialized && numElements > _minElements && !_listItems.empty(); }
    // Bounds of a cell in the viewport, counted from its upper left corner.
    Rect BoundsOf(size_t cell) const;
    float Pitch() const; // from one cell to the next
    float ViewLength() const;
    void ShowBar();
    void SizeBar();
    const Ref<engine::Scrollbar>& Bar() const;

    int numElements = 0;
    Ref<engine::ScrollView> scrollRect;
    Ref<engine::GridLayout> grid;
    std::vector<Ref<engine::Object>> _listItems; // in the order on the screen
    int _minElements = 0;                        // how many cells fill the view, and two more
    int _positionIndex = 0;                      // the element that the last cell shows
    Vec2 _lastPosition;

private:
    engine::Axis _axis;
    Ref<engine::Object> _prefab;
    Fill _callback;
    bool _initialized = false;
};
