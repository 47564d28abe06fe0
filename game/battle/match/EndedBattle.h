// What a battle brought lies here from its last shot until the player's state has it, half a second later with all
// figures: the game may end in between.
#pragma once

#include "sharedlogic/layouts/BattleRecords.h"

namespace EndedBattle {

void Keep(const S::BattleResult& result);
void Forget();
void RegisterLeft(); // by the last run; the state keeps no battle twice

} // namespace EndedBattle
