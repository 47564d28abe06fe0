/*
 * Remembers the first toggle that is on, or none, and raises its event only when that differs from
 * before, so repeated notifications are harmless.
 */
#include "game/kit/widgets/UIToggleGroup.h"

#include "game/kit/widgets/UIToggle.h"

COMPONENT(UIToggleGroup, BASE(engine::ToggleGroup), EVENT(onSelectedItemChanged, "selectedItemChanged"))

void UIToggleGroup::RegisterToggle(const Ref<UIToggle>& toggle, bool isSelected) {
    toggle->SetOn(isSelected);
    toggle->SetGroup(this);
    Register(toggle);
    // A toggle new to the group had no group to report to when SetOn ran, so the group checks for
    // itself.
    NotifySelectedChanged();
}

void UIToggleGroup::NotifySelectedChanged() {
    auto on = On();
    Ref<UIToggle> selected = on.empty() ? nullptr : on.front().As<UIToggle>();
    if (selected == _selectedItem) return;
    // Stored before the event, so listeners that ask selectedItem get the new one.
    _selectedItem = selected;
    onSelectedItemChanged();
}
