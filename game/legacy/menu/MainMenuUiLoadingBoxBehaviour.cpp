/*
 * Switches panel and spinner together and sets the header in either state, so the message is also
 * written when the panel closes.
 */
#include "game/legacy/menu/MainMenuUiLoadingBoxBehaviour.h"

#include "engine/ui/widgets/Spinner.h"
#include "engine/ui/widgets/Text.h"

COMPONENT(MainMenuUiLoadingBoxBehaviour, FIELD(_loadingEffect), FIELD(_loadingPanelRoot), FIELD(_loadingHeaderText))

void MainMenuUiLoadingBoxBehaviour::StateLoading(const String& message, bool state) {
    if (_loadingHeaderText) _loadingHeaderText->SetText(message);
    StateLoading(state);
    _loadingEffect->SetOn(state);
}
