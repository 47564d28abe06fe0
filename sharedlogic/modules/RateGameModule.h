// Decides when to ask the player to rate the game: after some matches, while the player is winning.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"

class RateGameModule : public SharedLogicModule<::TavrinLib::SharedLogic::Modules::RateGameState> {
public:
    enum class RateGameState : int32_t { Idle, ShowLater, NeverShowOffer };

    bool IsOfferToRateGame(int32_t totalMatches, int32_t winStreak) const;

    void RateGameLater(int32_t totalMatches);
    void NeverRateGame() { State->RateGameStatus = static_cast<int32_t>(RateGameState::NeverShowOffer); }
};
