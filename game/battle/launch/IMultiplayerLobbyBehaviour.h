// What the hangar's screens ask of the matchmaking. `MultiplayerLobbyRef::Lobby()` hands it out; whoever starts a
// search shows the screen `Matchmaking2` right afterwards.
#pragma once

#include "base/Event.h"
#include "game/core/RoundType.h"

class IBattleParty;

class IMultiplayerLobbyBehaviour {
public:
    virtual ~IMultiplayerLobbyBehaviour() = default;

    Event<> OnBeginLoading;           // at the end of the frame in which the level began to load
    Event<> OnError;                  // the player has read why the search failed
    Event<const String&> OnRoomReady; // this client has made a room of that name

    virtual void Tutorial(RoundType roundType, const String& levelName) = 0; // a battle without a server
    virtual void QuickNetworkGame(const String& level) = 0;
    virtual void StartWaitingForPlayers(RoundType roundType, const String& levelName, const String& gameModeDefId,
                                        const String& additiveScene, const String& campaignMissionId,
                                        const Ref<IBattleParty>& party) = 0; // no party: alone
    virtual void StopWaitingForPlayers() = 0;
    virtual void DebugGame() = 0;
};
