// The kinds of match, and the families of play that the hangar offers.
#pragma once

#include "sharedlogic/tables/TableEnums.h"

using S::RoundType; // the tables' own: it is also the room's property "C2"

ENUM_HERE(GameTypeMode, SURVIVAL, TDM, CTP, CAMPAIGN, EVENT)

// Escort, guard, skirmish, boss fight and stealth: the campaign's missions, played alone against waves of bots.
constexpr bool IsMissionRound(RoundType round) {
    return round >= RoundType::SP_ESCORT && round <= RoundType::SP_STEALTH;
}
