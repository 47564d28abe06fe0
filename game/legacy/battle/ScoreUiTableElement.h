// A row of a score table made of plain labels.
#pragma once

#include "game/battle/hud/HudParts.h"
#include "sharedlogic/layouts/BattleRecords.h"

class ScoreUiTableElement : public engine::Behaviour {
public:
    Colour currentPlayerColor, otherPlayersColor; // of the background; the labels take the other one
    Ref<engine::Text> rankText, nicknameTextField, fragScoreTextField, deathScoreTextField, assistsScoreTextField;
    Ref<engine::Image> rowBackground;

    void SetScores(const S::PlayerScores& playerData);
};
