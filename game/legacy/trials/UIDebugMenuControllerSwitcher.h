// Beside a toggle of the settings: shows whether the debug menu is open. It hides itself when created, so it appears
// only where a developer switches it on.
#pragma once

#include "engine/core/Behaviour.h"

class UIDebugMenuControllerSwitcher : public engine::Behaviour {
public:
    void DebugMenuControllerEnabled(bool) {} // F1 alone opens the menu

protected:
    void OnCreated() override { Owner().SetActive(false); }
    void OnEnabled() override;
};
