// The leagues' own screen, in plain text: the division, the league's top and the world's. It registers the player,
// claims every finished season without showing it, and then asks for the rankings. The game has UiLeaderboard instead.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/social/leagues/LeaguesClient.h"

class ILeaguesConcreteGameInterface;
class ILocalization;
class LeaguesModule;
class UiLeagueTopScreen;

class UiLeagueScreen : public engine::Behaviour {
public:
    void SetData(const Guid& playerId, const String& playerName, const String& facebookId); // the next frame logs in
    void Relogin(); // unless a registration is under way
    void UpdateData();

protected:
    void OnStarted() override;
    void OnFrame() override;

    Ref<UiLeagueTopScreen> _globalTop, _leagueTop, _divisionTop;
    Guid _playerId;

private:
    void Login();
    void OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info);
    void RemoveLeaguesClient();

    int32_t _topAmount = 100; // for the titles

    String _playerName = "", _facebookId = "";
    int32_t _pendingOps = 0;           // registrations that it waits for
    Ref<LeaguesClient> _leaguesClient; // dropped when there is no player

    Service<ILocalization> _localization;
    Service<ILeaguesConcreteGameInterface> _api;
    Service<LeaguesModule> _leaguesModule;
};
