// The game's queue of pop-ups, which everybody asks for as NotificationGui. It has a background of its own, so message
// boxes can come and go above a pop-up.
#pragma once

#include "game/kit/framework/NotificationGui.h"

class RuzivevedoCanvasGroupFader;
namespace engine {
class Texture;
}

class SubmarineNotificationGui : public NotificationGui {
public:
    void ShowBackground(bool shown) override;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    RuzivevedoCanvasGroupFader& Background();
    void CloseAll();

    Ref<engine::Object> _popUpBackground; // a template; none: the screen manager's, which must be of that class
    Ref<RuzivevedoCanvasGroupFader> _popUpBackgroundInstance;
    Ref<engine::Texture> _behind; // the screen before the first pop-up of a run, which all of them blur
};
