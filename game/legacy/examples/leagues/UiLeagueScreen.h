// The leagues' own screen, in plain text: the division, the league's top and the world's. It claims every finished
// season without showing it, and then asks for the rankings. The game has UiLeaderboard instead.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/social/leagues/LeaguesFollower.h"

class ILeaguesConcreteGameInterface;
class ILocalization;
class LeaguesModule;
class UiLeagueTopScreen;

class UiLeagueScreen : public LeaguesFollower<engine::Behaviour> {
protected:
    void OnStarted() override;
    void OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info) override;

    Ref<UiLeagueTopScreen> _globalTop, _leagueTop, _divisionTop;

private:
    int32_t _topAmount = 100; // for the titles

    Service<ILocalization> _localization;
    Service<ILeaguesConcreteGameInterface> _api;
    Service<LeaguesModule> _leaguesModule;
};
