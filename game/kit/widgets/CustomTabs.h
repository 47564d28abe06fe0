// Marks the tab whose toggle is on, and opens tabs from code.
#pragma once

#include "engine/ui/widgets/ToggleGroup.h"
#include "game/kit/widgets/CustomTab.h"

class CustomTabs : public engine::Behaviour {
public:
    void OpenCustomTab(int index);

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    List<Ref<CustomTab>> _customTabs;
    Ref<engine::ToggleGroup> _toogleGroup; // else the one on the same object
    Ref<engine::Toggle> _marked;
};
