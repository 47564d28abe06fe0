/*
 * Keeps one selected row and passes each change through OnScrollViewChangeItem, which derived
 * lists can override. SelectScrollViewitem clears all rows before it marks the new one, whereas
 * the setter marks without clearing. Rebuilding here only destroys the rows and resets the
 * scrollbar; making new ones is left to overrides.
 */
#include "game/legacy/menu/MainMenuUiScrollViewBehaviour.h"

#include "engine/ui/widgets/Scrollbar.h"

COMPONENT(MainMenuUiScrollViewBehaviour, FIELD(_ContentTransform), FIELD(_scrollView), FIELD(_scrollViewItems),
          FIELD(_scrollViewItem), FIELD(_scrollBar), FIELD(SkipDublicatedSelections), HANDLER(SelectScrollViewitem),
          HANDLER(SelectFirstScrollViewIteIfEmpty))

void MainMenuUiScrollViewBehaviour::OnCreated() {
    if (!_scrollViewItem) {
        if (_scrollView->Children().empty()) throw NullError("The list has no template for its rows");
        _scrollViewItem = &_scrollView->Children().front()->Owner();
    }
    // The template serves only to be copied, so it must not show as a row.
    _scrollViewItem->SetActive(false);
}

void MainMenuUiScrollViewBehaviour::SetSelectedWeaponShopScrollItem(const Ref<Item>& item) {
    if (IsSkipped(item)) return;
    _selectedWeaponShopScrollItem = item;
    OnScrollViewChangeItem(item);
}

void MainMenuUiScrollViewBehaviour::SelectScrollViewitem(const Ref<Item>& item) {
    // The setter makes the same test, but here it must come before the deselection: otherwise
    // choosing the selected row again would remove its highlight and then be skipped.
    if (IsSkipped(item)) return;
    DeselectScrollViewItems();
    SetSelectedWeaponShopScrollItem(item);
}

void MainMenuUiScrollViewBehaviour::SelectFirstScrollViewIteIfEmpty() {
    if (!_selectedWeaponShopScrollItem && !_scrollViewItems.empty()) SelectScrollViewitem(_scrollViewItems.front());
}

void MainMenuUiScrollViewBehaviour::OnScrollViewChangeItem(const Ref<Item>& item) {
    if (item) item->SetIsSelected(true);
}

void MainMenuUiScrollViewBehaviour::DeselectScrollViewItems() {
    for (const Ref<Item>& item : _scrollViewItems) item->SetIsSelected(false);
}

void MainMenuUiScrollViewBehaviour::GenerateScrollView() {
    DestroyScrollViewItems();
    UpdateScrollBar();
}

void MainMenuUiScrollViewBehaviour::DestroyScrollViewItems() {
    // The list is emptied before the rows are destroyed, so it never holds a destroyed row.
    for (const Ref<Item>& item : std::exchange(_scrollViewItems, {}))
        if (item) item->Owner().Destroy();
}

void MainMenuUiScrollViewBehaviour::UpdateScrollBar() {
    // The routine is started only while this object is enabled and active in the scene.
    if (_scrollBar && Enabled() && Owner().IsActiveInHierarchy()) StartRoutine(ResetScrollBar());
}

engine::Routine MainMenuUiScrollViewBehaviour::ResetScrollBar() {
    co_await engine::EndOfFrame();
    _scrollBar->SetValue(0);
}
