// The mail screen. It hides the main screen while it shows, and so has its own way back.
#pragma once

#include "game/kit/framework/UiMenuBaseController.h"

namespace Keldrath {

class UiMail : public UiMenuBaseController, public IScreen {
public:
    void Close() { _gui->GoBack(); }
    void SendSupport();
    void OnScreenEvent(ScreenEvent event) override;

protected:
    void OnCreated() override;

private:
    Ref<engine::Object> _support; // the button
};

} // namespace Keldrath
