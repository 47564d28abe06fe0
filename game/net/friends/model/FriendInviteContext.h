// The player's invitation to somebody to become a friend, from sending until it is accepted, rejected, cancelled or
// expired. The client keeps them; those from before the last login only mark their player as invited.
#pragma once

#include "game/net/friends/model/ModelHelpers.h"

namespace FriendsClient {

class FriendInviteContext : public IFriendInviteContext {
public:
    FriendInviteContext(IFriendsClientPrivate& client, QuvId friendId, FriendsDelegate::InviteFriendCallback callback);
    void Close() { _client->StopListening(this); }

    QuvId FriendId() const override { return _friendId; }
    int64_t InviteId() const override { return _inviteId; }
    InviteFriendResult Result() const override { return _result; }
    InviteStatus Status() const override { return _status; }
    bool CanResend() const override;
    void Send() override;
    bool Cancel() override;

private:
    void OnSendAnswer(int64_t inviteId, InviteFriendResult result);
    void OnInviteAccepted(const FriendsInviteEventMessage& push) { End(push, InviteStatus::Accepted, OnAccept); }
    void OnInviteRejected(const FriendsInviteEventMessage& push) { End(push, InviteStatus::Rejected, OnReject); }
    void OnInviteExpired(const FriendsInviteEventMessage& push);
    void End(const FriendsInviteEventMessage& push, InviteStatus status, const Event<IFriendInviteContext&>& event);

    WeakRef<IFriendsClientPrivate> _client;
    FriendsDelegate::InviteFriendCallback _userCallback;
    QuvId _friendId;
    int64_t _inviteId = 0;
    InviteFriendResult _result = InviteFriendResult::None;
    InviteStatus _status = InviteStatus::None;
    bool _isexpired = false;
};

} // namespace FriendsClient
