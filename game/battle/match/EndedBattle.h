// What a battle brought lies here from its last shot until the player's state has it, half a second later with all
// figures: the game may end in between, or the player leave.
#pragma once

#include "sharedlogic/layouts/BattleRecords.h"

namespace EndedBattle {

void Keep(const S::BattleResult& result);
void Forget();
void RegisterLeft(); // before any reward is claimed: until then the state takes no battle twice

} // namespace EndedBattle
