/*
 * Turns one answer about the player into data for four views, then asks for the rankings. Score
 * and level go out first, because a view may need them to build the player's own row when its
 * ranking arrives.
 */
#include "game/ui/leagues/UiLeaderboard.h"

#include "game/ui/leagues/UiLeaderboardScreen.h"

COMPONENT(UiLeaderboard, FIELD(_globalTop), FIELD(_leagueTop), FIELD(_divisionTop), FIELD(_leaguesProgression))

void UiLeaderboard::OnCreated() { Follow(_globalTop, _leagueTop, _divisionTop); }

void UiLeaderboard::SetData(const Guid& playerId, const String& playerName, const String& facebookId) {
    LeaguesFollower::SetData(playerId, playerName, facebookId);
    Login();
}

void UiLeaderboard::OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info) {
    if (!Owner().IsActive()) return;
    // These come before SetData, which restarts the division's countdown, and that reads
    // SeasonEnd.
    _divisionTop->SeasonStart = _leaguesClient->SeasonStart;
    _divisionTop->SeasonEnd = _leaguesClient->SeasonEnd;
    for (const auto& view : {_divisionTop, _leagueTop})
        view->SetData(_playerName, info->Score, info->LeagueLevel, _leaguesClient->TopAmountDivision());
    for (const auto& view : {_globalTop, _leaguesProgression})
        view->SetData(_playerName, info->Score, info->LeagueLevel, _leaguesClient->TopAmountGlobal());
    UpdateData();
}
