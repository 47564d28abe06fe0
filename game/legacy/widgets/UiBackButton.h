// Something to press that leads back to the screen before.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/ui/canvas/PointerEvents.h"
#include "game/kit/framework/Gui.h"

namespace Keldrath {

class UiBackButton : public engine::Behaviour, public engine::IPointerClick {
protected:
    void OnPointerClick(engine::PointerEvent&) override { _gui->GoBack(); }

private:
    Service<TavrinLib::UI::Gui> _gui;
};

} // namespace Keldrath
