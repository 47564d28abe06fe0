/*
 * Polls the toggle group on each frame and passes its choice to the tabs. `OpenCustomTab` only
 * switches toggles; the tabs change colour when `OnFrame` next sees another toggle on.
 */
#include "game/kit/widgets/CustomTabs.h"

#include "engine/input/Input.h"

COMPONENT(CustomTabs, FIELD(_customTabs), FIELD(_toogleGroup), HANDLER(OpenCustomTab))

void CustomTabs::OnStarted() {
    if (!_toogleGroup) _toogleGroup = Find<engine::ToggleGroup>();
}

void CustomTabs::OnFrame() {
    // While the marked toggle stays on there is nothing to do, so the tabs are painted again only
    // after a change.
    if (!_toogleGroup || (_marked && _marked->On())) return;
    auto on = _toogleGroup->On();
    if (on.empty()) return;
    _marked = on.front();
    Ref<CustomTab> chosen = _marked->Find<CustomTab>();
    for (const Ref<CustomTab>& tab : _customTabs) tab->SetActive(tab == chosen);
    // Also reaches a tab that has a toggle in the group but is not listed in `_customTabs`, which
    // the loop passes over.
    if (chosen) chosen->SetActive(true);
}

void CustomTabs::OpenCustomTab(int index) {
    if (_toogleGroup) _toogleGroup->AllOff();
    for (const Ref<CustomTab>& tab : _customTabs)
        if (Ref<engine::Toggle> toggle = tab->Find<engine::Toggle>()) toggle->SetOn(false);
    Ref<engine::Toggle> opened = _customTabs[index]->Find<engine::Toggle>();
    engine::Input::Select(&opened->Owner());
    opened->SetOn(true);
}
