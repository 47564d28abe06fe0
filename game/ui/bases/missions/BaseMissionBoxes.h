// What the chart, the list and the briefing all show of a mission: who is out and for how long, and its reward.
#pragma once

#include "engine/core/Routine.h"
#include "sharedlogic/layouts/BasesRecords.h"

namespace Keldrath {

class BasesUiCtx;

namespace BaseMissionBoxes {

// The boats on the mission and a countdown. Ends when the box is answered.
engine::Routine MIP_PopupShow(Ref<BasesUiCtx> ctx, S::MissionInProgressInfo mip);

// Pays silver, materials and perhaps a bonus, and shows them. False, with nothing shown, for a mission that is not
// over.
bool FinishMission(const S::MissionInProgressInfo& mip, const S::BaseInfo& baseInfo);

struct Bonus {
    String name, sprite;
    int32_t amount = 0;
};
Bonus Describe(const Ref<ChestsRewardDef>& bonusReward);

} // namespace BaseMissionBoxes

} // namespace Keldrath
