// Base of the hangar's menus: full screens that the screen manager shows and goes back through.
#pragma once

#include "base/Container.h"
#include "game/kit/framework/Gui.h"

namespace Keldrath {

class UiMenuBaseController : public engine::Behaviour {
protected:
    Service<TavrinLib::UI::Gui> _gui;
};

} // namespace Keldrath
