// A list of the older menu in which one row is selected. The scene lists its rows, or a derived class makes them from
// the hidden template in `GenerateScrollView`.
#pragma once

#include "game/legacy/menu/MainMenuUiScrollViewItem.h"

namespace engine {
class Scrollbar;
}

class MainMenuUiScrollViewBehaviour : public engine::Behaviour {
public:
    using Item = MainMenuUiScrollViewItem;
    bool SkipDublicatedSelections = true; // selecting the selected row does nothing

    const Ref<Item>& SelectedWeaponShopScrollItem() const { return _selectedWeaponShopScrollItem; }
    void SetSelectedWeaponShopScrollItem(const Ref<Item>& item); // leaves the other rows as they are
    void SelectScrollViewitem(const Ref<Item>& item);
    void SelectFirstScrollViewIteIfEmpty();
    virtual void OnScrollViewChangeItem(const Ref<Item>& item);
    virtual void DeselectScrollViewItems();
    virtual void SelectMarkUsedItem() {}

    virtual void GenerateScrollView();
    void DestroyScrollViewItems();
    void UpdateScrollBar(); // to 0, once this frame's layout is done

protected:
    void OnCreated() override;

    Ref<engine::UiTransform> _ContentTransform, _scrollView;
    std::vector<Ref<Item>> _scrollViewItems;
    Ref<engine::Object> _scrollViewItem; // the template; else the first child of `_scrollView`

private:
    bool IsSkipped(const Ref<Item>& item) const {
        return SkipDublicatedSelections && item == _selectedWeaponShopScrollItem;
    }
    engine::Routine ResetScrollBar();

    Ref<engine::Scrollbar> _scrollBar; // optional
    Ref<Item> _selectedWeaponShopScrollItem;
};
