// Somebody's invitation to the player to become a friend. It is answered once, unless one of the two lists is full:
// then it stays open for a later try.
#pragma once

#include "game/net/friends/model/ModelHelpers.h"

namespace FriendsClient {

// While the invitation is open, `SendResult()` is None and the three outcome flags are false. A
// final answer sets the result, while a cancellation or an expiry sets only its own flag.
class IncomingFriendInvite : public IIncomingFriendInvite {
public:
    IncomingFriendInvite(IFriendsClientPrivate& client, int64_t inviteId, Ref<FriendBase> friendInfo,
                         DateTime expireTime);
    // Ends the status updates too, so `FriendInfo()` is no longer refreshed from here. Call it
    // while the client still exists.
    void Close() { _client->StopListening(this); }

    int64_t InviteId() const { return _inviteId; }
    // Reads through the record, so the constructor must be given one that is not null.
    QuvId FriendId() const { return _friendInfo->Id; }
    const Ref<FriendBase>& FriendInfo() const override { return _friendInfo; }
    // Passing this time does not make `Expired()` true; only the server's message does.
    DateTime ExpireTime() const override { return _expireTime; }
    InviteFriendResult SendResult() const override { return _sendResult; }
    bool Accepted() const override { return _accepted; }
    bool Canceled() const override { return _canceled; }
    bool Expired() const override { return _expired; }
    void Accept(FriendsDelegate::InviteFriendCallback callback) override { Answer(true, std::move(callback)); }
    void Reject(FriendsDelegate::InviteFriendCallback callback) override { Answer(false, std::move(callback)); }

private:
    void Answer(bool accept, FriendsDelegate::InviteFriendCallback callback);
    void OnAnswer(bool accept, InviteFriendResult result);
    void OnInviteCanceled(const FriendsInviteEventMessage& push);
    void OnInviteExpired(const FriendsInviteEventMessage& push);
    void OnFriendStatus(const FriendStatusChangedMessage& push);

    WeakRef<IFriendsClientPrivate> _client;
    int64_t _inviteId;
    // `OnFriendStatus` writes into this shared record, so its other holders see the new status as
    // well.
    Ref<FriendBase> _friendInfo;
    DateTime _expireTime;
    InviteFriendResult _sendResult = InviteFriendResult::None;
    // `_sent` goes back to false when a full list leaves the invitation open.
    bool _sent = false, _accepted = false, _canceled = false, _expired = false;
};

} // namespace FriendsClient
