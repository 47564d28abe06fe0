#include "game/ui/hangar/equipment/ItemGrid.h"

namespace Keldrath {

COMPONENT(ItemGrid, FIELD(_content), FIELD(_itemPrefab), FIELD(_emptyPrefab))

size_t ItemGrid::EmptyCellsAfter(size_t items) {
    return items < SIZE_EMPTY_POOL ? SIZE_EMPTY_POOL - items : Columns - (items - SIZE_EMPTY_POOL) % Columns;
}

void ItemGrid::Grow(size_t items) {
    while (_poolEmpty.size() < SIZE_EMPTY_POOL) _poolEmpty.push_back(_emptyPrefab->Copy({.parent = _content}));
    while (_pool.size() < items) {
        Ref<engine::Object> made = _itemPrefab->Copy({.parent = _content});
        made->Place().SetSiblingIndex(static_cast<int>(_pool.size()));
        made->SetActive(false);
        _pool.push_back(made->Find<UiConsumableItem>());
    }
}

void ItemGrid::Show(const std::vector<ConsumableItemRenderData>& items) {
    _shown = items.size();
    Grow(_shown);
    for (size_t i = 0; i < _pool.size(); i++) {
        _pool[i]->Owner().SetActive(i < _shown);
        if (i >= _shown) continue;
        _pool[i]->Owner().SetName(items[i].ItemId);
        _pool[i]->SetData(items[i]);
        _pool[i]->SetSelected(false);
    }
    size_t empty = EmptyCellsAfter(_shown);
    for (size_t i = 0; i < _poolEmpty.size(); i++) _poolEmpty[i]->SetActive(i < empty);
}

Ref<UiConsumableItem> ItemGrid::CellOf(const String& itemId) const {
    for (size_t i = 0; i < _shown; i++)
        if (_pool[i]->Data().ItemId == itemId) return _pool[i];
    return {};
}

void ItemGrid::SelectOnly(const UiConsumableItem& cell) {
    for (size_t i = 0; i < _shown; i++) _pool[i]->SetSelected(_pool[i].TryGet() == &cell);
}

} // namespace Keldrath
