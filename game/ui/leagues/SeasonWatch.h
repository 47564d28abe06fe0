// Stands in the hangar's root screen and sees to the league's seasons: registers the player whenever that screen is
// shown and once more when the season ends, brings up the result of each finished season, and adds the offer that helps
// a high league's stragglers in the last hours.
#pragma once

#include "game/kit/framework/NotificationGui.h"
#include "game/social/leagues/LeaguesClient.h"

class Config;
class ISharedLogic;
class LeaguesModule;
class PlayerIdentity;
class RuzivevedOpecialOffersModule;
class SharedTime;

class SeasonWatch : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnEnabled() override { Login(); }

private:
    void Login();
    void OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info);
    void ShowResult(const Ref<S::SeasonEndInfo>& season);
    void CheckLeagueOffer(const S::LeaguePlayerInfo& info);
    engine::Routine WaitForSeasonEnd();

    Service<LeaguesClient> _leaguesClient; // optional: without one there are no seasons
    Service<LeaguesModule> _leaguesModule;
    Service<NotificationGui> _notificationGui;
    Service<PlayerIdentity> _playerIdentity;
    Service<ISharedLogic> _sharedLogic;
    Service<RuzivevedOpecialOffersModule> _offersModule;
    Service<SharedTime> _sharedTime;
    Service<Config> _config;
    engine::Running _seasonEnd;
};
