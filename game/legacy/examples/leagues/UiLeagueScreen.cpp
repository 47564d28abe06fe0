/*
 * Logs in and fills three rankings for the player. The player info that comes back gives the lists
 * their titles and the player's own score, then leads to the claims, and last to the request for
 * the rankings.
 */
#include "game/legacy/examples/leagues/UiLeagueScreen.h"

#include "game/legacy/examples/leagues/LeaguesExampleGameInterface.h"
#include "game/legacy/examples/leagues/UiLeagueTopScreen.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/LeaguesModule.h"

COMPONENT(UiLeagueScreen, FIELD(_topAmount), FIELD(_globalTop), FIELD(_leagueTop), FIELD(_divisionTop))

void UiLeagueScreen::OnStarted() {
    // The lists are handed over before the login, so they are in place when its answer comes.
    Follow(_globalTop, _leagueTop, _divisionTop);
    Login();
}

void UiLeagueScreen::OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info) {
    _divisionTop->SetTopName(_localization->Get("DivisionTopName"));
    // With the example's names, level 7 is titled "Silver league Top 100".
    _leagueTop->SetTopName(Format("{} Top {}", _api->GetLeagueName(info->LeagueLevel), _topAmount));
    _globalTop->SetTopName(Format("{} Top {}", _localization->Get("GlobalTopName"), _topAmount));
    for (const auto& list : {_divisionTop, _leagueTop, _globalTop}) list->SetData(_playerName, info->Score);

    // The server lists a season until it has heard of the claim.
    if (info->UnclaimedRewards)
        for (const Ref<SeasonEndInfo>& season : info->UnclaimedRewards)
            if (!_leaguesModule->IsClaimed(season->Season)) _api->ClaimRewards(season);
    UpdateData();
}
