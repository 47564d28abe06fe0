#include "game/net/friends/model/FriendInviteContext.h"

namespace FriendsClient {

FriendInviteContext::FriendInviteContext(IFriendsClientPrivate& client, QuvId friendId,
                                         FriendsDelegate::InviteFriendCallback callback)
    : _client(&client), _userCallback(std::move(callback)), _friendId(friendId) {
    Listen(client.OnInviteAccepted, this, &FriendInviteContext::OnInviteAccepted);
    Listen(client.OnInviteRejected, this, &FriendInviteContext::OnInviteRejected);
    Listen(client.OnInviteExpired, this, &FriendInviteContext::OnInviteExpired);
}

bool FriendInviteContext::CanResend() const {
    return _result != InviteFriendResult::Success || InviteStatusExtensions::CanResend(_status) || _isexpired;
}

void FriendInviteContext::Send() {
    _status = InviteStatus::Pending;
    _client->InviteFriend(_friendId,
                          std::bind_front(&FriendInviteContext::OnSendAnswer, Ref<FriendInviteContext>(this)));
}

void FriendInviteContext::OnSendAnswer(int64_t inviteId, InviteFriendResult result) {
    if (result != InviteFriendResult::Success) _status = InviteStatus::Error;
    _inviteId = inviteId;
    _result = result;
    OnInviteSendResult(*this, result);
    Tell(_userCallback, inviteId, result);
}

bool FriendInviteContext::Cancel() {
    if (_inviteId == 0 || _status != InviteStatus::Pending || !_client->InviteFriendCancel(_inviteId)) return false;
    _status = InviteStatus::None;
    Close();
    return true;
}

void FriendInviteContext::End(const FriendsInviteEventMessage& push, InviteStatus status,
                              const Event<IFriendInviteContext&>& event) {
    if (push.InviteId != _inviteId || push.From != _friendId) return;
    _status = status;
    Close();
    event(*this);
}

void FriendInviteContext::OnInviteExpired(const FriendsInviteEventMessage& push) {
    if (push.InviteId != _inviteId) return;
    _isexpired = true;
    Close();
    OnExpired(*this);
}

} // namespace FriendsClient
