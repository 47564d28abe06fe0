#include "sharedlogic/modules/RateGameModule.h"

#include "sharedlogic/engine/ModuleType.h"

MODULE(RateGameModule)
BIND_COMMAND(RateGameModule, RateGameLater)
BIND_COMMAND(RateGameModule, NeverRateGame)

bool RateGameModule::IsOfferToRateGame(int32_t totalMatches, int32_t winStreak) const {
    if (totalMatches <= 4) return false;
    switch (static_cast<RateGameState>(State->RateGameStatus)) {
    case RateGameState::Idle: return winStreak > 0;
    case RateGameState::ShowLater: return totalMatches - State->MatchesPlayedWhenDeferred > 9 && winStreak > 1;
    default: return false;
    }
}

void RateGameModule::RateGameLater(int32_t totalMatches) {
    State->RateGameStatus = static_cast<int32_t>(RateGameState::ShowLater);
    State->MatchesPlayedWhenDeferred = totalMatches;
}
