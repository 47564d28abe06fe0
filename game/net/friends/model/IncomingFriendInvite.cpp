/*
 * Sends the player's answer to a friend invitation and follows what happens to the invitation
 * meanwhile. From construction on, three client events reach it, and each handler drops messages
 * about other invitations or players. A final answer, a cancellation or an expiry first records
 * its outcome and closes the object, then raises the matching event, so handlers already see the
 * finished state.
 */
#include "game/net/friends/model/IncomingFriendInvite.h"

namespace FriendsClient {

IncomingFriendInvite::IncomingFriendInvite(IFriendsClientPrivate& client, int64_t inviteId, Ref<FriendBase> friendInfo,
                                           DateTime expireTime)
    : _client(&client), _inviteId(inviteId), _friendInfo(std::move(friendInfo)), _expireTime(expireTime) {
    Listen(client.OnInviteCanceled, this, &IncomingFriendInvite::OnInviteCanceled);
    Listen(client.OnFriendStatus, this, &IncomingFriendInvite::OnFriendStatus);
    Listen(client.OnInviteExpired, this, &IncomingFriendInvite::OnInviteExpired);
}

void IncomingFriendInvite::Answer(bool accept, FriendsDelegate::InviteFriendCallback callback) {
    // An answer given while another is under way, or after a final one, is dropped without calling
    // its callback.
    if (std::exchange(_sent, true)) return;
    _client->InviteFriendAnswer(
        _inviteId, accept,
        [self = Ref<IncomingFriendInvite>(this), accept, callback](int64_t inviteId, InviteFriendResult result) {
            // Settles the state and raises `OnAnswerSent` before the caller's callback runs.
            self->OnAnswer(accept, result);
            Tell(callback, inviteId, result);
        });
}

void IncomingFriendInvite::OnAnswer(bool accept, InviteFriendResult result) {
    if (result == InviteFriendResult::MyLimit || result == InviteFriendResult::OtherLimit) {
        // Allows another try: `_sendResult` stays None and the object goes on listening.
        _sent = false;
    } else {
        _sendResult = result;
        // A rejection that succeeds also ends in Success, so the result alone does not tell an
        // acceptance.
        _accepted = accept && result == InviteFriendResult::Success;
        Close();
    }
    OnAnswerSent(*this, result);
}

void IncomingFriendInvite::OnInviteCanceled(const FriendsInviteEventMessage& push) {
    if (push.InviteId != _inviteId) return;
    _canceled = true;
    Close();
    OnCancel(*this);
}

void IncomingFriendInvite::OnInviteExpired(const FriendsInviteEventMessage& push) {
    if (push.InviteId != _inviteId) return;
    _expired = true;
    Close();
    OnExpired(*this);
}

void IncomingFriendInvite::OnFriendStatus(const FriendStatusChangedMessage& push) {
    if (TakeStatus(*_friendInfo, push)) OnStatusChanged(*this, push.StatusCode);
}

} // namespace FriendsClient
