// What a button asks for when it starts a battle. `Start` is the one way from the hangar into the search.
//
//     BattleRequest{.roundType = RoundType::TQ_TEAMDEATHMATCH, .level = "LevelCTP01"}.Start();
#pragma once

#include "game/core/RoundType.h"
#include "game/social/party/IBattleParty.h"

struct BattleRequest {
    RoundType roundType = RoundType::NONE;
    String level = "";
    String gameModeDefId = ""; // a mission's difficulty or an event
    String additiveScene = "";
    String campaignMissionId = "";
    Ref<IBattleParty> party;

    static BattleRequest OfMission(const String& difficultyId); // throws for an unknown one

    void Start() const;          // shows the wait screen
    static void StartTutorial(); // the training, without a server
};
