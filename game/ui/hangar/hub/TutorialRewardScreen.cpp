#include "game/ui/hangar/hub/TutorialRewardScreen.h"

namespace Keldrath {

COMPONENT(TutorialRewardScreen, HANDLER(OnGetReward))

void TutorialRewardScreen::OnGetReward() {
    if (auto callback = std::exchange(_closeCallback, {})) callback();
    _gui->Close(*this);
}

} // namespace Keldrath
