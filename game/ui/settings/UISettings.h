// The settings screen, behind the hangar's gear. Its three sections keep nothing themselves: they show what the holders
// of the settings have, and hand them each change at once.
#pragma once

#include "game/kit/framework/UiMenuBaseController.h"

class UISettings : public Keldrath::UiMenuBaseController {
public:
    void OnCloseSettings();

protected:
    void OnCreated() override;
};
