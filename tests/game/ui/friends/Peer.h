// Another player on the servers of a `SteppedGame`: a friends client without screens, which the test works by hand.
#pragma once

#include "game/net/friends/FriendsClient.h"
#include "game/start/SteppedGame.h"

class Peer {
public:
    explicit Peer(SteppedGame& game); // a new player, logged in
    ~Peer() { client->Dispose(); }
    Peer(const Peer&) = delete;

    void AskForFriendship(); // of the game's player
    void Befriend();
    Ref<FriendsClient::IFriendContext> Player() const; // the game's
    Ref<FriendsClient::IFriendsRoom> Room() const { return client->Lobby()->Room(); }
    String Name() const { return client->FriendList()->Me()->Profile->Nick; }
    void Settle() const { _game.App().Run(0.5f); } // until all messages have gone round

    Ref<FriendsClient::FriendsClient> client;
    Guid id = Guid::NewGuid();

private:
    SteppedGame& _game;
};
