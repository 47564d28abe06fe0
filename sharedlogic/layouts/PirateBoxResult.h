// What opening a pirate box gave, for the screen that shows it. Never stored.
#pragma once

#include "sharedlogic/layouts/RewardRecords.h"

// RewardIndices: for each granted reward its place in PossibleRewards, the strip that the screen scrolls. BaitRewards:
// lures that are shown and never granted.
RECORD(S, PirateBoxResult, (NoKey, RewardIndices, Made<List<int32_t>>),
       (NoKey, PossibleRewards, Made<List<Ref<ChestsRewardDef>>>),
       (NoKey, BaitRewards, Made<List<Ref<ChestsRewardDef>>>), (NoKey, BonusSoft, int32_t))
