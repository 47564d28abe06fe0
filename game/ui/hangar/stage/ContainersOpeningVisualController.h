// Lets the hangar show the chest that the roulette on the same object opens: its look, its movements and its sounds.
#pragma once

#include "game/kit/framework/UiMenuBaseController.h"
#include "game/ui/boxes/UiSubmarineRouletteMechanic.h"
#include "game/ui/hangar/stage/ContainersOpening.h"

namespace Keldrath {

class ContainersOpeningVisualController : public UiMenuBaseController {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnSetState(ChestShopState state);
    void OnScrollFinished(const Ref<ChestsRewardDef>& reward);
    void LeaveCorner();

    Ref<ContainersOpening> _containers; // none in scenes without the corner
    Ref<UiSubmarineRouletteMechanic> _roulette;
    bool _isOpening = false;
};

} // namespace Keldrath
