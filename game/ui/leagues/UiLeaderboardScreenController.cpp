#include "game/ui/leagues/UiLeaderboardScreenController.h"

#include "game/ui/leagues/UiLeagueResultMenu.h"
#include "sharedlogic/modules/PlayerIdentity.h"

COMPONENT(UiLeaderboardScreenController, BASE(UiLeaderboard), HANDLER(OnClickFakeResult))

void UiLeaderboardScreenController::OnFrame() {
    if (_loggedIn) return UiLeaderboard::OnFrame();
    if (!_sharedLogic) return;
    SetData(_sharedLogic->PlayerId(), _identityModule->PlayerName(), "");
    _loggedIn = true;
}

void UiLeaderboardScreenController::OnClickFakeResult() {
    ContainerHolder::Get().Resolve<NotificationGui>()->Show<UiLeagueResultMenu>()->SetData(New<S::SeasonEndInfo>(
        {.Season = 3, .GlobalPlace = 5, .LeaguePlace = 5, .DivisionPlace = 5, .LeagueLevel = 5, .Score = 1666}));
}
