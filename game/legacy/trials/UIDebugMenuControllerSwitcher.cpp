/*
 * Sets the toggle to the menu's state each time it is enabled. Without a menu in the scenes the
 * toggle keeps its value.
 */
#include "game/legacy/trials/UIDebugMenuControllerSwitcher.h"

#include "engine/core/Scenes.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/core/switches/DebugMenuController.h"

void UIDebugMenuControllerSwitcher::OnEnabled() {
    if (auto menu = engine::Scenes::Find<DebugMenuController>())
        Find<engine::Toggle>()->SetOn(menu->DebugMenuEnabled());
}

COMPONENT(UIDebugMenuControllerSwitcher, HANDLER(DebugMenuControllerEnabled))
