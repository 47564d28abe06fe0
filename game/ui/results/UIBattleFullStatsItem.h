// A row of the wide list of a battle's statistics: it adds damage, accuracy, and the time on points or the score.
#pragma once

#include "game/battle/hud/scores/UiPlayerBaseStatItem.h"

class UIBattleFullStatsItem : public UiPlayerBaseStatItem {
public:
    void Init(const S::PlayerScores& stat, S::RoundType roundType) override;
    void SetBkgColor(bool, bool) override {} // its colours tell the team
    void SetPlayerView(bool IsPlayer) override;
    void SetColorPosition(bool isEnemy, bool isFirst);
    static String FormatDamage(int32_t value); // "999", "1.5K"

private:
    Ref<engine::Text> _damadeGetText, _damadeTakeText, _torpedoText, _timeText;
    Ref<engine::Image> _shadowBoat, _shadowLeft; // optional
    Colour _yourTeamFirst, _yourTeamSecond, _enemyTeamFirst, _enemyTeamSecond, _playerColor, _playerFontColor;
};
