// Feeds the four views of the leagues screen from the leagues client: after every answer to a registration it asks for
// the rankings. While it is hidden it asks for nothing, and catches up when it is shown again.
#pragma once

#include "game/kit/framework/UiMenuBaseController.h"
#include "game/social/leagues/LeaguesFollower.h"

class UiLeaderboardScreen;

class UiLeaderboard : public LeaguesFollower<Keldrath::UiMenuBaseController> {
public:
    void SetData(const Guid& playerId, const String& playerName, const String& facebookId); // and logs in

protected:
    void OnCreated() override;
    void OnEnabled() override { Relogin(); }
    void OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info) override;

private:
    Ref<UiLeaderboardScreen> _globalTop, _leagueTop, _divisionTop, _leaguesProgression;
};
