#include "tests/game/ui/friends/Peer.h"

#include "engine/platform/WebRequest.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/services/Config.h"
#include "sharedlogic/layouts/ServerRecords.h"

Peer::Peer(SteppedGame& game) : _game(game) {
    auto config = game.Get<Config>();
    S::Request login{.UserId = id.ToByteArray(),
                     .DeviceUniqueId = "peer",
                     .SharedLogicVersion = static_cast<int32_t>(config->SharedConfig->SharedLogicCrc)};
    Bytes body = MessagePack::Write(S::DataCollection{.Request = MessagePack::Write(login)});
    auto call =
        engine::WebRequest::Post(config->DynamicURL + "/InitRequest",
                                 TavrinLib::ServerShared::MessageCoder::AddSignature(body, config->AuthKey.Std()));
    call->Send();
    game.Until([&] { return call->IsDone(); }, 5);
    client = New<FriendsClient::FriendsClient>(id, "");
    client->Start();
    if (!game.Until([this] { return client->Initialized(); }, 5)) throw Error("the peer could not log in");
}

void Peer::AskForFriendship() {
    client->InviteFriend(_game.Get<EngineFriendsClient>()->Client()->Id(), nullptr);
    Settle();
}

void Peer::Befriend() {
    AskForFriendship();
    _game.Get<EngineFriendsClient>()->Client()->FriendList()->FriendInvitations().Last()->Accept(nullptr);
    Settle();
}

Ref<FriendsClient::IFriendContext> Peer::Player() const {
    return client->FriendList()->FindFriendOrNull(_game.Get<EngineFriendsClient>()->Client()->Id());
}
