// A friend's invitation to a party, from its arrival until it is answered or the server withdraws it.
#pragma once

#include "base/Container.h"
#include "game/net/friends/model/ModelHelpers.h"

class ITimeProvider;

namespace FriendsClient {

// Unlike a friend invitation, it does not follow the friend's status; its one subscription is to
// automatic rejections. `Expired()` can turn true without any event, because `OnExpired` is raised
// for the server's message but not when the timeout passes.
class IncomingRoomInvite : public IIncomingRoomInvite {
public:
    IncomingRoomInvite(IFriendsClientPrivate& client, int64_t roomId, DateTime timeout, QuvId friendId,
                       Ref<FriendBase> friendInfo);
    // Leaves the stored data readable; only the listening ends.
    void Close() { _client->StopListening(this); }

    int64_t RoomId() const { return _roomId; }
    RoomResult SendResult() const { return _sendResult; }
    DateTime Timeout() const override { return _timeout; }
    QuvId FriendId() const override { return _friendId; }
    const Ref<FriendBase>& FriendInfo() const override { return _friendInfo; }
    // Null as long as the lobby has no description of the room, so ask again later.
    Ref<IFriendsRoom> Room() override;
    bool Expired() const override;
    void Accept(FriendsDelegate::RoomAnswerCallback callback) override { Answer(true, std::move(callback)); }
    void Reject(FriendsDelegate::RoomAnswerCallback callback) override { Answer(false, std::move(callback)); }

private:
    void Answer(bool accept, FriendsDelegate::RoomAnswerCallback callback);
    void OnAutoReject(const RoomInviteEventMessage& push);

    WeakRef<IFriendsClientPrivate> _client;
    Service<ITimeProvider> _time;
    int64_t _roomId;
    DateTime _timeout;
    QuvId _friendId;
    Ref<FriendBase> _friendInfo;
    // Once found, the room is held here even if the lobby drops it from its cache.
    Ref<IFriendsRoom> _room;
    // None until the server replies; any other value makes `Answer` return without calling the
    // callback.
    RoomResult _sendResult = RoomResult::None;
    bool _expiredByServer = false; // or rejected
};

} // namespace FriendsClient
