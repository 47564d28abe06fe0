/*
 * Has the control settings loaded on creation, and leaves the screen on request.
 */
#include "game/ui/settings/UISettings.h"

#include "game/battle/controls/ControlsUtilities.h"

COMPONENT(UISettings, HANDLER(OnCloseSettings))

void UISettings::OnCreated() { ControlsUtilities::LoadSettings(); }

void UISettings::OnCloseSettings() {
    _gui->GoBack();
    _gui->Close(*this);
}
