// Another player on the game's own servers: a friends client without screens, which a test or the driver's step
// `friend` works by hand.
#pragma once

#include "game/net/friends/FriendsClient.h"
#include "game/start/SteppedGame.h"

class Peer {
public:
    using Advance = std::function<void(float seconds)>; // lets the game and its servers run
    explicit Peer(Advance advance);                     // a new player, logged in
    explicit Peer(SteppedGame& game);
    ~Peer() { client->Dispose(); }
    Peer(const Peer&) = delete;

    void AskForFriendship(); // of the game's player
    void Befriend();
    Ref<FriendsClient::IFriendContext> Player() const; // the game's
    Ref<FriendsClient::IFriendsRoom> Room() const { return client->Lobby()->Room(); }
    String Name() const { return client->FriendList()->Me()->Profile->Nick; }
    void Settle() const { _advance(0.5f); } // until all messages have gone round

    Ref<FriendsClient::FriendsClient> client;
    Guid id = Guid::NewGuid();

private:
    void WaitFor(const std::function<bool()>& isDone) const;

    Advance _advance;
};
