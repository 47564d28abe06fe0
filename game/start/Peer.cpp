/*
 * Logs in a second player in two stages: a signed InitRequest to the game server, then a friends
 * client with the same id. Waiting means calling `_advance`, which lets the game and its servers
 * run.
 */
#include "game/start/Peer.h"

#include "engine/platform/WebRequest.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/services/Config.h"
#include "sharedlogic/layouts/ServerRecords.h"

// The lambda keeps a reference to the game, so the game has to outlive the peer.
Peer::Peer(SteppedGame& game) : Peer([&game](float seconds) { game.App().Run(seconds); }) {}

Peer::Peer(Advance advance) : _advance(std::move(advance)) {
    Service<Config> config;
    S::Request login{.UserId = id.ToByteArray(),
                     .DeviceUniqueId = "peer",
                     .SharedLogicVersion = static_cast<int32_t>(config->SharedConfig->SharedLogicCrc)};
    Bytes body = MessagePack::Write(S::DataCollection{.Request = MessagePack::Write(login)});
    auto call =
        engine::WebRequest::Post(config->DynamicURL + "/InitRequest",
                                 TavrinLib::ServerShared::MessageCoder::AddSignature(body, config->AuthKey.Std()));
    call->Send();
    WaitFor([&] { return call->IsDone(); });
    client = New<FriendsClient::FriendsClient>(id, "");
    client->Start();
    WaitFor([this] { return client->Initialized(); });
}

void Peer::WaitFor(const std::function<bool()>& isDone) const {
    constexpr float Step = 0.1f, Patience = 5;
    // The condition is asked before each step, so one already met costs no time. Steps of 0.1
    // against a patience of 5 give up after about 50 steps.
    for (float waited = 0; !isDone(); waited += Step) {
        if (waited > Patience) throw Error("the peer could not log in");
        _advance(Step);
    }
}

void Peer::AskForFriendship() {
    client->InviteFriend(Service<EngineFriendsClient>()->Client()->Id(), nullptr);
    Settle();
}

void Peer::Befriend() {
    AskForFriendship();
    // The invitation must have arrived in the list by now, which is why AskForFriendship settles
    // first.
    Service<EngineFriendsClient>()->Client()->FriendList()->FriendInvitations().Last()->Accept(nullptr);
    Settle();
}

Ref<FriendsClient::IFriendContext> Peer::Player() const {
    return client->FriendList()->FindFriendOrNull(Service<EngineFriendsClient>()->Client()->Id());
}
