/*
 * Writes one player's scores into the labels of a row and colours it. Two colours serve both kinds
 * of row by changing places, so the text contrasts with its background.
 */
#include "game/legacy/battle/ScoreUiTableElement.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

COMPONENT(ScoreUiTableElement, FIELD(currentPlayerColor), FIELD(otherPlayersColor), FIELD(rankText),
          FIELD(nicknameTextField), FIELD(fragScoreTextField), FIELD(deathScoreTextField), FIELD(assistsScoreTextField),
          FIELD(rowBackground))

void ScoreUiTableElement::SetScores(const S::PlayerScores& playerData) {
    rankText->SetText(Format("{}", playerData.rank));
    fragScoreTextField->SetText(Format("{}", playerData.kills));
    deathScoreTextField->SetText(Format("{}", playerData.deaths));
    assistsScoreTextField->SetText(Format("{}", playerData.assists));
    // Names are chosen by players, so markup is turned off before the text is set and tags appear
    // as typed.
    nicknameTextField->SetMarkup(false);
    nicknameTextField->SetText(playerData.name);

    bool own = playerData.isLocalPlayer;
    rowBackground->SetColour(own ? currentPlayerColor : otherPlayersColor);
    // Having left the game outweighs being the local player: such a row has grey labels on its
    // usual background.
    Colour ink = playerData.leftGame ? Colour(0.5f, 0.5f, 0.5f) : own ? otherPlayersColor : currentPlayerColor;
    for (const auto& label : {nicknameTextField, fragScoreTextField, deathScoreTextField, assistsScoreTextField})
        label->SetColour(ink);
}
