// The leagues screen of the hangar, for the local player.
#pragma once

#include "game/ui/leagues/UiLeaderboard.h"

class ISharedLogic;
class PlayerIdentity;

class UiLeaderboardScreenController : public UiLeaderboard {
public:
    void OnClickFakeResult(); // for developers: the end of a season that never was

protected:
    void OnEnabled() override { _loggedIn = false; } // the player may have another name by now
    void OnFrame() override;

private:
    Service<ISharedLogic> _sharedLogic;
    Service<PlayerIdentity> _identityModule;
    bool _loggedIn = false;
};
