// The grid of the module and paint screens: item cells in rows of four, then empty ones. Cells are made once and used
// again.
#pragma once

#include "game/ui/hangar/equipment/UiConsumableItem.h"

namespace Keldrath {

// What the button beside such a grid does with the selected item.
ENUM_HERE(InstallButtonState, Install, Using, TakeOff, RepeatMechanic, Uncompatible)

class ItemGrid : public engine::Behaviour {
public:
    void Show(const std::vector<ConsumableItemRenderData>& items); // none of them selected
    Ref<UiConsumableItem> CellOf(const String& itemId) const;      // or none
    void SelectOnly(const UiConsumableItem& cell);

    static size_t EmptyCellsAfter(size_t items); // at least one

protected:
    void OnCreated() override { Grow(SIZE_POOL); }

private:
    static constexpr size_t SIZE_POOL = 20, SIZE_EMPTY_POOL = 28, Columns = 4;

    void Grow(size_t items);

    Ref<engine::Object> _content, _itemPrefab, _emptyPrefab; // the last two are templates
    std::vector<Ref<UiConsumableItem>> _pool;
    std::vector<Ref<engine::Object>> _poolEmpty;
    size_t _shown = 0;
};

} // namespace Keldrath
