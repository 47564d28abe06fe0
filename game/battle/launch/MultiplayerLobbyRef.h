// The way to the matchmaking lobby, which is made in the present scene when somebody first asks.
#pragma once

#include "game/battle/launch/IMultiplayerLobbyBehaviour.h"

class MultiplayerLobbyRef {
public:
    static Ref<IMultiplayerLobbyBehaviour> Lobby(); // none when the configuration has no battle plug-in
};
