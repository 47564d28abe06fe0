// Makes a plain background that dims what lies behind a dialog, where the screen manager has no template for it.
#pragma once

#include "game/kit/framework/CanvasGroupFader.h"

namespace TavrinLib::UI {

struct PopUpBackgroundSetup {
    ::Colour Color{0, 0, 0, 0.8f};
};

namespace PopUpBackgroundBuilder {
Ref<CanvasGroupFader> MakePopUpBackground(const PopUpBackgroundSetup& setup);
}

} // namespace TavrinLib::UI
