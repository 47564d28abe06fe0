/*
 * Sets the button's visibility anew each frame, so a changed configuration takes effect without an
 * event.
 */
#include "game/kit/effects/HideButton.h"

namespace Keldrath {

COMPONENT(HideButton, FIELD(_buttonToHide))

void HideButton::OnFrame() {
    if (_buttonToHide && _config) _buttonToHide->SetActive(!_config->UseLocalState && !_config->HideLeaderboard);
}

} // namespace Keldrath
