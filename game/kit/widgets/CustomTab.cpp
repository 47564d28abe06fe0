/*
 * Colours the underline by the tab's state; `SetActive` stores the state first, because
 * `OnActiveChanged` reads it from the field.
 */
#include "game/kit/widgets/CustomTab.h"

COMPONENT(CustomTab, FIELD(_icon), FIELD(_sprites), FIELD(_line), FIELD(_activeColor), FIELD(_inactiveColor),
          FIELD(_text), FIELD(_active), HANDLER(SetActive))

void CustomTab::SetActive(bool active) {
    _active = active;
    OnActiveChanged();
}

void CustomTab::OnActiveChanged() {
    if (_line) _line->SetColour(_active ? _activeColor : _inactiveColor);
}
