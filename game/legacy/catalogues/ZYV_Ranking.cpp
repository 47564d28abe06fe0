/*
 * Registers leagues and ranking items, then two components with a Parameters field each.
 */
#include "game/legacy/catalogues/ZYV_Ranking.h"

namespace catalogues {
DATA(League, FIELD(Name), FIELD(Icon), FIELD(ReputationMin))
DATA(RankingItems, FIELD(Icon))
} // namespace catalogues

COMPONENT(ZYV_Leagues, FIELD(Parameters))
COMPONENT(ZYV_Ranking, FIELD(Parameters))
