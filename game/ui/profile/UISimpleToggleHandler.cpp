/*
 * Subscribes the page to its toggle; nothing is shown or hidden until a change is reported.
 */
#include "game/ui/profile/UISimpleToggleHandler.h"

COMPONENT(UISimpleToggleHandler, FIELD(_toggle), FIELD(_tab))

void UISimpleToggleHandler::OnCreated() {
    if (!_toggle) _toggle = Find<engine::Toggle>();
    _toggle->OnChange.Subscribe(this, &UISimpleToggleHandler::OnToggle);
}
