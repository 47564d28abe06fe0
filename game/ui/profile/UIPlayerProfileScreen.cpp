/*
 * Opens the profile on the local player: it enables the base screen first, shows the friends
 * button only where the configuration has a friends server, selects the profile tab and requests
 * the profile by the player's own id.
 */
#include "game/ui/profile/UIPlayerProfileScreen.h"

#include "engine/input/Input.h"
#include "game/services/Config.h"
#include "game/services/gameserver/RequestQueue.h"

COMPONENT(UIPlayerProfileScreen, BASE(UIProfileViewScreen), FIELD(_uiPlayerProfileTabToggle), FIELD(_friendsButton))

void UIPlayerProfileScreen::OnEnabled() {
    UIProfileViewScreen::OnEnabled();
    _friendsButton->SetActive(_config->FriendsServerEnabled);
    engine::Input::Select(_uiPlayerProfileTabToggle);
    RequestPlayerProfile(_requestQueue->PlayerId());
}
