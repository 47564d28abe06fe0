// Shows the page that belongs to the toggle that is on: the third toggle shows the third page.
#pragma once

#include "engine/ui/widgets/ToggleGroup.h"

class TabPanel : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<engine::Object> _pagesContainer;
    Ref<engine::ToggleGroup> _toggleGroup;
    std::vector<Ref<engine::Transform>> _pages;
    Ref<engine::Toggle> _shown;
};
