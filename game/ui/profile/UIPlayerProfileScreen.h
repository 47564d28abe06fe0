// The local player's own profile, with the tabs of the medals and of the friends.
#pragma once

#include "game/ui/profile/UIProfileViewScreen.h"

class Config;
class RequestQueue;

class UIPlayerProfileScreen : public UIProfileViewScreen {
protected:
    void OnEnabled() override;

private:
    Ref<engine::Object> _uiPlayerProfileTabToggle, _friendsButton;
    Service<RequestQueue> _requestQueue;
    Service<Config> _config;
};
