// What the game server gets to know of a match: who won, and every vessel's figures.
#pragma once

#include "server/battle/BattlePlugins.h"
#include "server/battle/Match.h"

namespace server::battle {

void SendResults(const Match& match, const MatchResults& results, bool areLast);

} // namespace server::battle
