/*
 * Compares the toggle group with the toggle last shown once a frame, and on a change activates the
 * page with the same sibling index and deactivates the rest. Pages are gathered once at start, so
 * children added to the container later are not switched.
 */
#include "game/kit/widgets/TabPanel.h"

#include "game/kit/widgets/CustomTab.h"

COMPONENT(TabPanel, FIELD(_pagesContainer), FIELD(_toggleGroup))

void TabPanel::OnStarted() {
    for (engine::Transform* page : _pagesContainer->Place().Children()) _pages.push_back(page);
}

void TabPanel::OnFrame() {
    if (!_toggleGroup || !_toggleGroup->Owner().IsActive() || (_shown && _shown->On())) return;
    auto on = _toggleGroup->On();
    if (on.empty()) return;
    _shown = on.front();
    int shown = _shown->Place().SiblingIndex();
    for (const Ref<engine::Transform>& page : _pages) {
        if (!page) continue;
        bool active = page->SiblingIndex() == shown;
        page->Owner().SetActive(active);
        if (Ref<CustomTab> tab = page->Find<CustomTab>()) tab->SetActive(active);
    }
}
