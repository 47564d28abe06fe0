// A toggle group that says when another of its toggles is selected.
#pragma once

#include "engine/ui/widgets/ToggleGroup.h"

class UIToggle;

class UIToggleGroup : public engine::ToggleGroup {
public:
    Event<> onSelectedItemChanged;

    void RegisterToggle(const Ref<UIToggle>& toggle, bool isSelected);
    void NotifySelectedChanged();
    const Ref<UIToggle>& selectedItem() const { return _selectedItem; } // or none

private:
    Ref<UIToggle> _selectedItem;
};
