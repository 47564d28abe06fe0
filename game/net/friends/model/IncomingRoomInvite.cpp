/*
 * Answers a party invitation through the client and tracks whether it can still be used. It ends
 * by the server's result, by an automatic rejection pushed from the server, or by its timeout,
 * which is compared with the clock on demand. Any result is final here, failures included.
 */
#include "game/net/friends/model/IncomingRoomInvite.h"

#include "game/services/gameserver/ITimeProvider.h"

namespace FriendsClient {

IncomingRoomInvite::IncomingRoomInvite(IFriendsClientPrivate& client, int64_t roomId, DateTime timeout, QuvId friendId,
                                       Ref<FriendBase> friendInfo)
    : _client(&client), _roomId(roomId), _timeout(timeout), _friendId(friendId), _friendInfo(std::move(friendInfo)),
      _room(client.Lobby()->GetRoom(roomId)) {
    Listen(client.OnRoomAutoReject, this, &IncomingRoomInvite::OnAutoReject);
}

Ref<IFriendsRoom> IncomingRoomInvite::Room() {
    // The lobby may not know the room yet when the invitation arrives, so the lookup is repeated
    // until it succeeds.
    if (!_room) _room = _client->Lobby()->GetRoom(_roomId);
    return _room;
}

// The limit itself still counts as valid: with a timeout of 12:00:00, it expires just after
// 12:00:00.
bool IncomingRoomInvite::Expired() const { return _expiredByServer || _timeout < _time->Now(); }

void IncomingRoomInvite::Answer(bool accept, FriendsDelegate::RoomAnswerCallback callback) {
    if (_sendResult != RoomResult::None) return;
    // A rejected invitation counts as expired at once, before the server replies.
    if (!accept) _expiredByServer = true;
    _client->InviteRoomAnswer(_roomId, accept,
                              [self = Ref<IncomingRoomInvite>(this), callback](int64_t roomId, RoomResult result) {
                                  self->_sendResult = result;
                                  self->Close();
                                  Tell(callback, roomId, result);
                              });
}

void IncomingRoomInvite::OnAutoReject(const RoomInviteEventMessage& push) {
    // Both must match, since a friend may invite to several rooms and a room may have several
    // inviters.
    if (push.RoomId != _roomId || push.From != _friendId) return;
    _expiredByServer = true;
    Close();
    OnExpired();
}

} // namespace FriendsClient
