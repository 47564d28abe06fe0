#include "game/ui/results/UiTeamStats.h"

#include "game/core/UIExtensions.h"
#include "game/services/texts/ILocalization.h"
#include "game/ui/results/UIBattleFullStatsItem.h"

COMPONENT(StatsList, FIELD(_teamGroupCont), FIELD(_itemTemplate))
COMPONENT(UiTeamStats, BASE(StatsList), FIELD(_teamTitleText))
COMPONENT(UiBattleFullStatsMenu, BASE(StatsList), FIELD(_additionalTitle))

StatsList::Lines StatsList::Ordered(const Lines& lines) {
    Lines ordered = lines.Copy();
    std::ranges::stable_sort(ordered, {}, [](const Ref<S::PlayerScores>& line) {
        int32_t halfPoints = 2 * line->kills + line->assists + line->cpCapturedCount;
        return std::tuple(-halfPoints, line->kills, line->assists, line->cpCapturedCount);
    });
    return ordered;
}

int32_t StatsList::OwnTeam(const Lines& lines) {
    Ref<S::PlayerScores> own = lines.Find([](const Ref<S::PlayerScores>& line) { return line->isLocalPlayer; });
    return own ? own->team : 0;
}

void StatsList::Fill(const Lines& lines, const Dress& dress) {
    UIExtensions::DestroyChildren(*_teamGroupCont);
    _playerItem = nullptr;
    bool isEven = true;
    for (const Ref<S::PlayerScores>& line : Ordered(lines)) {
        auto row = _itemTemplate->Owner().Copy({.parent = &_teamGroupCont->Owner()})->Find<UiPlayerBaseStatItem>();
        dress(*row, *line, std::exchange(isEven, !isEven));
        if (line->isLocalPlayer) _playerItem = row;
    }
    if (Owner().IsActiveInHierarchy()) OnEnabled();
}

void StatsList::OnEnabled() {
    if (_playerItem) StartRoutine(LiftBand());
}

// Once the rows have their places, the band leaves its row, so that the next one does not cover its edge.
engine::Routine StatsList::LiftBand() {
    co_await engine::EndOfFrame();
    if (!_playerItem) co_return;
    _playerItem->PlayerShadow->SetActive(true);
    _playerItem->PlayerShadow->Place().SetParent(_teamGroupCont.Get(), engine::KeepWorld);
}

void UiTeamStats::SetStats(const String& teamTitle, const Lines& stats, S::RoundType roundType) {
    _teamTitleText->SetText(teamTitle);
    Fill(stats, [&](UiPlayerBaseStatItem& row, const S::PlayerScores& line, bool isEven) {
        row.Init(line, roundType);
        row.SetBkgColor(isEven, line.isLocalPlayer);
    });
}

void UiBattleFullStatsMenu::SetStats(const S::BattleResult& result) {
    SetFullStats(result.PlayerStats ? result.PlayerStats : Lines(), static_cast<S::RoundType>(result.GameMode));
}

void UiBattleFullStatsMenu::SetFullStats(const Lines& stats, S::RoundType roundType) {
    _additionalTitle->SetText(
        _localization->Get(roundType == S::RoundType::TQ_SURVIVAL ? "survive_mode_scores_title" : "TimeLabel"));
    Fill(stats, [&, ownTeam = OwnTeam(stats)](UiPlayerBaseStatItem& row, const S::PlayerScores& line, bool isEven) {
        dynamic_cast<UIBattleFullStatsItem&>(row).SetColorPosition(line.team != ownTeam, isEven);
        row.Init(line, roundType);
    });
}
