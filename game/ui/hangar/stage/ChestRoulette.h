// What the corner with the chests needs to know of the roulette that opens them. The roulette's mechanic implements it.
#pragma once

#include "base/Enum.h"
#include "base/Event.h"
#include "sharedlogic/layouts/RewardRecords.h"

ENUM_HERE(ChestShopState, ChestsTab = 0, ScrollTab = 1, Rolling = 2)

class ChestRoulette {
public:
    virtual ~ChestRoulette() = default;

    String BoxId = "", ChestSource = "";
    int32_t BonusSoft = 0;
    Event<ChestShopState> OnSetState;
    Event<const Ref<ChestsRewardDef>&> ScrollFinished; // with what the player won
};
