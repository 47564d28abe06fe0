#include "game/ui/results/UIBattleFullStatsItem.h"

#include "game/kit/framework/UiSubmarineItemView.h"
#include "game/kit/players/UiPlayerInfoItem.h"

COMPONENT(UIBattleFullStatsItem, BASE(UiPlayerBaseStatItem), FIELD(_damadeGetText), FIELD(_damadeTakeText),
          FIELD(_torpedoText), FIELD(_timeText), FIELD(_shadowBoat), FIELD(_shadowLeft), FIELD(_yourTeamFirst),
          FIELD(_yourTeamSecond), FIELD(_enemyTeamFirst), FIELD(_enemyTeamSecond), FIELD(_playerColor),
          FIELD(_playerFontColor))

String UIBattleFullStatsItem::FormatDamage(int32_t value) {
    return value < 1000 ? Format("{}", value) : Format("{:.1f}K", value / 1000.0);
}

void UIBattleFullStatsItem::Init(const S::PlayerScores& stat, S::RoundType roundType) {
    UiPlayerBaseStatItem::Init(stat, roundType);
    _damadeGetText->SetText(FormatDamage(stat.damageDealt));
    _damadeTakeText->SetText(FormatDamage(stat.damageTaken));
    _torpedoText->SetText(Format("{}", stat.accuracy / 100.0));
    _timeText->SetText(Format("{}", roundType == S::RoundType::TQ_SURVIVAL ? stat.scores : stat.timeOnPoint));
    SetPlayerView(stat.isLocalPlayer);
}

void UIBattleFullStatsItem::SetColorPosition(bool isEnemy, bool isFirst) {
    Colour own = isFirst ? _yourTeamFirst : _yourTeamSecond, enemy = isFirst ? _enemyTeamFirst : _enemyTeamSecond;
    SetColorImage(_panelBkg, isEnemy ? enemy : own);
    SetColorImage(_rankBkg, own);
}

void UIBattleFullStatsItem::SetPlayerView(bool IsPlayer) {
    Colour colour = IsPlayer ? _playerFontColor : Colour(1, 1, 1);
    for (const auto& text :
         {_damadeGetText, _damadeTakeText, _torpedoText, _timeText, _killsText, _assistsText, _deathsText})
        UiPlayerInfoItem::SetTextFontAndColor(text, IsPlayer, colour);
    _playerInfo->SetColorAndFont(IsPlayer, colour);
    _subView->SetColorAndFont(false, colour);
    _subView->SetColorImage(colour);
    for (const auto& shadow : {_shadowBoat, _shadowLeft})
        if (shadow) shadow->SetEnabled(!IsPlayer);
    if (IsPlayer) SetColorImage(_panelBkg, _playerColor);
}
