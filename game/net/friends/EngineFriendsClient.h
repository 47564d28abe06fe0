// The game's way to friends and parties; ask the container for it. It lives for the whole run and keeps the client
// connected. The start-up makes it once the player's profile is there, since the friends server admits only players
// whom the game server knows.
//
//     if (_friendsClient->Enabled()) _friendsClient->Client()->OnInitialized.Subscribe(this, &Screen::OnFriends);
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/net/friends/IFriendsClient.h"

class Config;
class RequestQueue;
namespace FriendsClient {
class FriendsClient;
}

class EngineFriendsClient : public engine::Behaviour {
public:
    static void RegisterServices(Container& container);

    bool Enabled() const { return !!_friendsClient; }
    Ref<FriendsClient::IFriendsClient> Client() const;   // none unless enabled
    Ref<FriendsClient::ILobby> Lobby() const;            // none before the first login
    Ref<FriendsClient::IFriendsRoom> ActiveRoom() const; // the party that the player is in, if any
    bool HasActiveRoom() const { return !!ActiveRoom(); }
    bool MuteBattleInvitations() const;
    void SetMuteBattleInvitations(bool mute); // for what fills the screen: invitations to parties wait meanwhile
    void Reinit();                            // connects anew

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void OnInitialized(FriendsClient::FriendInitResult result);
    void NameSession();
    engine::Routine LogInAgainSoon();

    Service<RequestQueue> _requestQueue;
    Service<Config> _config;
    Ref<FriendsClient::FriendsClient> _friendsClient;
    engine::Running _nextLogin;
};
