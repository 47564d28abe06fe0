// The picker of the player's avatar. Show it as a dialog, then call `UpdateView`.
#pragma once

#include "game/ui/profile/UIProfilePopupScreen.h"

class PlayerIdentity;

class UIChooseAvatarPopupScreen : public UIProfilePopupScreen {
public:
    void UpdateView();

private:
    Service<PlayerIdentity> _playerIdentity;
};
