#include "game/net/friends/EngineFriendsClient.h"

#include "game/core/ContainerExtensions.h"
#include "game/net/friends/FriendsClient.h"
#include "game/net/friends/transport/TransportFactories.h"
#include "game/services/Config.h"
#include "game/services/gameserver/RequestQueue.h"

COMPONENT(EngineFriendsClient)

void EngineFriendsClient::RegisterServices(Container& container) {
    RegisterEngineSingleton<EngineFriendsClient>(container, "", true);
    container.RegisterSingleton<FriendsClient::IFriendsClientTransportFactory,
                                FriendsClient::EngineFriendsClientTransportFactory>();
}

void EngineFriendsClient::OnCreated() {
    if (!_config->FriendsServerEnabled || _config->UseLocalState) return;
    _friendsClient = New<FriendsClient::FriendsClient>(_requestQueue->PlayerId(), "");
    NameSession();
    _friendsClient->OnDisconnected.Subscribe(this, [this] {
        Log::Warning("Friends client disconnect.");
        NameSession();
    });
    _friendsClient->OnConnectionError.Subscribe(this, [] { Log::Error("Connection error."); });
    _friendsClient->OnInitialized.Subscribe(this, &EngineFriendsClient::OnInitialized);
}

void EngineFriendsClient::OnStarted() {
    if (_friendsClient) _friendsClient->Start();
}

void EngineFriendsClient::OnDestroyed() {
    if (!_friendsClient) return;
    _friendsClient->OnDisconnected.Clear(); // no news at the game's end
    // A screen that goes later could no longer leave the party. From a search it would end it for all, as if it sailed.
    if (auto party = ActiveRoom()) {
        _friendsClient->SetStatus(RuzuvedaroRoroverAvadir::Online);
        party->Leave();
    }
    _friendsClient->Stop();
    _friendsClient->Dispose();
}

// A server that has just started again refuses players from other machines until their game has called it.
void EngineFriendsClient::OnInitialized(FriendsClient::FriendInitResult result) {
    _nextLogin.Stop();
    if (result != FriendsClient::FriendInitResult::Success) _nextLogin = StartRoutine(LogInAgainSoon());
}

// The server refuses a game whose player has gone on in another.
void EngineFriendsClient::NameSession() { _friendsClient->SetAuthData(Format("{}", _requestQueue->SessionId)); }

engine::Routine EngineFriendsClient::LogInAgainSoon() {
    co_await engine::RealSeconds(5);
    NameSession();
    _friendsClient->Start();
}

void EngineFriendsClient::Reinit() {
    if (!_friendsClient) return;
    _friendsClient->Stop();
    _friendsClient->Start();
}

Ref<FriendsClient::IFriendsClient> EngineFriendsClient::Client() const { return _friendsClient; }

Ref<FriendsClient::ILobby> EngineFriendsClient::Lobby() const {
    return _friendsClient ? _friendsClient->Lobby() : nullptr;
}

Ref<FriendsClient::IFriendsRoom> EngineFriendsClient::ActiveRoom() const {
    Ref<FriendsClient::IFriendsRoom> room = Lobby() ? Lobby()->Room() : nullptr;
    return room && room->RoomStatus() == FriendsClient::RoomStatus::Party ? room : nullptr;
}

bool EngineFriendsClient::MuteBattleInvitations() const { return Lobby() && Lobby()->MuteBattleInvitations(); }

void EngineFriendsClient::SetMuteBattleInvitations(bool mute) {
    if (Lobby()) Lobby()->SetMuteBattleInvitations(mute);
}
