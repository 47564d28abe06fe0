/*
 * Turns the client's room messages into the player's current party and a cache of rooms that were
 * described but not joined. An info message fills the cache, an invitation looks its room up
 * there, and a join message moves the room from the cache into `_room`. `CreateRoom` sets `_room`
 * directly once the server confirms.
 */
#include "game/net/friends/model/Lobby.h"

#include "game/net/friends/model/FriendsRoom.h"
#include "game/net/friends/model/IncomingRoomInvite.h"

namespace FriendsClient {

Lobby::Lobby(IFriendsClientPrivate& client, bool dontClose) : _client(&client), _dontClose(dontClose) {
    Listen(client.OnRoomInvite, this, &Lobby::OnInvitePush);
    Listen(client.OnRoomJoin, this, &Lobby::OnJoinPush);
    Listen(client.OnRoomInfo, this, &Lobby::OnInfoPush);
}

void Lobby::Reinit(bool dontClose) {
    _dontClose = dontClose;
    if (_room) _room->Close();
    _room = nullptr;
}

void Lobby::Dispose() {
    // Drops the subscribers of the lobby's own events; the next line ends its subscriptions to the
    // client.
    ResetEvents();
    _client->StopListening(this);
}

void Lobby::ResetEvents() {
    OnRoomInvite.Clear();
    OnJoinRoom.Clear();
    OnRoomCreated.Clear();
}

Ref<IFriendsRoom> Lobby::Room() const { return _room; }

Ref<IFriendsRoom> Lobby::GetRoom(int64_t roomId) const {
    // Looks up without inserting, so an unknown id gives null and leaves the cache as it was.
    // `OnJoinPush` takes a joined room out, so its id gives null too unless a later info message
    // adds it again.
    auto cached = _roomCache.find(roomId);
    return cached == _roomCache.end() ? nullptr : cached->second;
}

void Lobby::CreateRoom(TimeSpan autostartDelay, const String& gameSpecificData, CreateRoomCallback callback) {
    // Copies the arguments, because the answer may come after this method has returned.
    auto onAnswer = [=, this](int64_t roomId, int32_t partyLimit, RoomResult result) {
        bool isMade = result == RoomResult::Success;
        if (isMade)
            _room = New<FriendsRoom>(*_client, roomId, _client->Id(), autostartDelay, partyLimit, gameSpecificData,
                                     _dontClose);
        Tell(callback, result, isMade ? Room() : nullptr);
        OnRoomCreated(Room());
    };
    _client->CreateRoom(autostartDelay, gameSpecificData, Bound(this, onAnswer));
}

void Lobby::OnInvitePush(const RoomInviteEventMessage& push) {
    // Null when the inviter is not among the friends; the invitation then has only the id.
    Ref<FriendBase> inviter = _client->GetFriends().Find([&](const auto& one) { return one->Id == push.From; });
    Ref<IIncomingRoomInvite> invite = New<IncomingRoomInvite>(*_client, push.RoomId, push.Expiry, push.From, inviter);
    if (_client->Status() == FriendStatus::Online) return OnRoomInvite(invite);
    _roomCache.erase(push.RoomId);
    // Nobody else holds this invitation. The pending request keeps it alive until the reply, which
    // then closes it.
    invite->Reject(nullptr);
}

void Lobby::OnJoinPush(const RoomJoinEventMessage& push) {
    // Joins of other members arrive here too; only the player's own changes the current party.
    if (!push.Friend || push.Friend->Id != _client->Id()) return;
    auto cached = _roomCache.extract(push.RoomId);
    Ref<FriendsRoom> joined =
        cached ? cached.mapped()
               : New<FriendsRoom>(*_client, push.RoomId, QuvId(), TimeSpan(0, 0, 5), 0, nullptr, _dontClose);
    if (_room) {
        // Without this, news of the room being left would still reach `OnRoomInfo`.
        _room->OnRoomInfo.Unsubscribe(this);
        if (_room->RoomId() != push.RoomId) _room->Close();
    }
    _room = joined;
    Listen(_room->OnRoomInfo, this, &Lobby::OnRoomInfo);
}

void Lobby::OnRoomInfo(int64_t roomId) {
    // `OnJoinRoom` is raised here and not in `OnJoinPush`, so listeners hear of the party once it
    // has reported its info. Each further report raises it again.
    if (_room && _room->RoomId() == roomId) OnJoinRoom(Room());
}

// The player's own party follows this by itself.
void Lobby::OnInfoPush(const RoomInfoEventMessage& push) {
    if (_room && _room->RoomId() == push.RoomId && _room->RoomStatus() == RoomStatus::Party) return;
    // Replaces an earlier description with a new object; an invitation that already fetched the
    // old one keeps it.
    _roomCache[push.RoomId] = New<FriendsRoom>(*_client, push, _dontClose);
}

} // namespace FriendsClient
