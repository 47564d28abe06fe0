// The lists of a battle's statistics: one team's, and the wide one of all players. Both put the best first and mark the
// local player's row with a band.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/scores/UiPlayerBaseStatItem.h"

class ILocalization;

class StatsList : public engine::Behaviour {
public:
    using Lines = List<Ref<S::PlayerScores>>;
    static Lines Ordered(const Lines& lines);
    static int32_t OwnTeam(const Lines& lines); // 0 without a local player

protected:
    using Dress = std::function<void(UiPlayerBaseStatItem& row, const S::PlayerScores& line, bool isEven)>;
    void Fill(const Lines& lines, const Dress& dress);
    void OnEnabled() override;

private:
    engine::Routine LiftBand();

    Ref<engine::Transform> _teamGroupCont;
    Ref<UiPlayerBaseStatItem> _itemTemplate;
    Ref<UiPlayerBaseStatItem> _playerItem;
};

class UiTeamStats : public StatsList {
public:
    void SetStats(const String& teamTitle, const Lines& stats, S::RoundType roundType);

private:
    Ref<engine::Text> _teamTitleText;
};

class UiBattleFullStatsMenu : public StatsList {
public:
    void SetStats(const S::BattleResult& result);
    void SetFullStats(const Lines& stats, S::RoundType roundType);

private:
    Ref<engine::Text> _additionalTitle; // of the last column
    Service<ILocalization> _localization;
};
