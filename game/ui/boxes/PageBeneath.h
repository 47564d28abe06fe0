// The page over which a pop-up opens its box: out of the way meanwhile, and there again afterwards.
#pragma once

#include "game/kit/framework/Gui.h"

class PageBeneath {
public:
    void Leave();
    void ComeBack();

private:
    Ref<engine::Object> _modes; // only hidden: closing them would leave the party
    Service<Gui> _gui;
};
