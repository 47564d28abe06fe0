// Ends the tutorial battle: its only way out leads to the hangar, by what the battle has told it to do.
#pragma once

#include "game/kit/framework/Gui.h"

namespace Keldrath {

class TutorialRewardScreen : public engine::Behaviour {
public:
    void SetCloseCallback(std::function<void()> callback) { _closeCallback = std::move(callback); }
    void OnGetReward();

private:
    Service<TavrinLib::UI::Gui> _gui;
    std::function<void()> _closeCallback;
};

} // namespace Keldrath
