// Feeds the four views of the leagues screen from the leagues client: it registers the player, and after every answer
// to a registration asks for the rankings. While it is hidden it asks for nothing, and catches up when it is shown
// again.
#pragma once

#include "game/kit/framework/UiMenuBaseController.h"
#include "game/social/leagues/LeaguesClient.h"

class UiLeaderboardScreen;

class UiLeaderboard : public Keldrath::UiMenuBaseController {
public:
    void SetData(const Guid& playerId, const String& playerName, const String& facebookId); // and logs in
    void Relogin(); // unless a registration is under way
    void UpdateData() { _leaguesClient->Update(); }
    void RemoveLeaguesClient();

protected:
    void OnCreated() override;
    void OnEnabled() override { Relogin(); }
    void OnFrame() override;

private:
    void Login();
    void OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info);

    Ref<UiLeaderboardScreen> _globalTop, _leagueTop, _divisionTop, _leaguesProgression;
    Ref<LeaguesClient> _leaguesClient;
    Guid _playerId;
    String _playerName, _facebookId;
    int32_t _pendingOps = 0; // registrations that it waits for
};
