// Anybody's profile, as a page with a back button of its own: the main screen's bar is away meanwhile.
//
//     _gui->Show<UIProfileViewScreen>()->RequestPlayerProfile(playerId);
#pragma once

#include "base/Guid.h"
#include "game/kit/framework/Gui.h"

class UIPlayerProfileTab;
namespace engine {
class Button;
}

class UIProfileViewScreen : public engine::Behaviour {
public:
    void RequestPlayerProfile(const Guid& playerId);
    void OnBack();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<engine::Button> _buttonBack;
    Ref<UIPlayerProfileTab> _uiPlayerProfileTab;
    Service<Gui> _gui;
    Ref<engine::Behaviour> _hiddenMainScreen;
};
