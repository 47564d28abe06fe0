/*
 * Tracks the people a host may invite and the members of a party, and sends the invitations and
 * kicks. Each object filters the client's messages by player, updates its own state or the shared
 * friend record, and then raises its own event. A request's direct result is kept apart from the
 * friend's later answer, which comes as a separate message.
 */
#include "game/net/friends/model/PartyFriends.h"

#include "game/services/gameserver/ITimeProvider.h"

namespace FriendsClient {

// False when it is another player's. The friend list has stored the profiles of those whom it knows.
static bool TakeProfile(IFriendsClientPrivate& client, FriendBase& player, const FriendsProfileUpdateMessage& push) {
    if (push.From != player.Id) return false;
    // The result is true even when nothing is written here, so `OnProfileUpdated` is raised for
    // listed friends as well.
    if (!client.FriendList()->FindFriendOrNull(push.From)) player.Profile = push.Profile;
    return true;
}

// ---- InviteableFriend

InviteableFriend::InviteableFriend(IFriendsClientPrivate& client, int64_t roomId, Ref<FriendBase> friendInfo,
                                   bool versionMissmatch)
    : _client(&client), _roomId(roomId), _friendInfo(std::move(friendInfo)), _versionMissmatch(versionMissmatch) {
    Follow(client.OnRoomAccept, Status::Accepted, OnAccepted);
    Follow(client.OnRoomReject, Status::Rejected, OnRejected);
    // Both kinds of refusal raise `OnRejected`; `InviteStatus()` tells them apart.
    Follow(client.OnRoomAutoReject, Status::AutoRejected, OnRejected);
    Listen(client.OnFriendStatus, this, &InviteableFriend::OnFriendStatus);
    Listen(client.OnProfileUpdate, this, &InviteableFriend::OnProfileUpdate);
}

void InviteableFriend::Follow(const Event<const RoomInviteEventMessage&>& answers, Status status,
                              const Event<>& event) {
    // Keeps a reference to `event`, which must therefore live as long as this object, as the
    // members passed by the constructor do.
    answers.Subscribe(this, [this, status, &event](const RoomInviteEventMessage& push) {
        if (push.From != _friendInfo->Id || push.RoomId != _roomId) return;
        // Set before the event, so its handlers read the new status.
        _inviteStatus = status;
        event();
    });
}

TimeSpan InviteableFriend::InviteCooldown() const {
    // The client gives the end of the pause. If it ends at 12:00:30, then 20 seconds are left at
    // 12:00:10, while at 12:00:40 the difference of minus 10 seconds is raised to zero.
    return std::max(_client->GetRoomInviteCooldown(_friendInfo->Id) - _time->Now(), TimeSpan());
}

bool InviteableFriend::CanInvite() const {
    // The pause counts only after a refusal. With any other status a running pause is ignored, and
    // `CanResend` and the friend's being online decide.
    bool hasDeclined = _inviteStatus == Status::Rejected || _inviteStatus == Status::AutoRejected;
    if (_versionMissmatch || (hasDeclined && HasInviteCooldown())) return false;
    return InviteStatusExtensions::CanResend(_inviteStatus) && _friendInfo->Status == FriendStatus::Online;
}

void InviteableFriend::Invite(FriendsDelegate::RoomAnswerCallback callback) {
    if (!CanInvite()) return Tell(callback, _roomId, RoomResult::InvalidStatus);
    // Must come before the request: set afterwards, it would overwrite an Error from a reply that
    // arrives at once.
    _inviteStatus = Status::Pending; // until the friend answers
    _client->InviteRoom(_roomId, _friendInfo->Id,
                        [self = Ref<InviteableFriend>(this), callback](int64_t roomId, RoomResult result) {
                            self->_inviteResult = result;
                            // Success means only that the invitation went out, so the status stays
                            // Pending until `Follow` sees the answer.
                            if (result != RoomResult::Success) self->_inviteStatus = Status::Error;
                            TellSafely(callback, roomId, result);
                        });
}

void InviteableFriend::OnFriendStatus(const FriendStatusChangedMessage& push) {
    if (TakeStatus(*_friendInfo, push)) OnStatusChanged(push.StatusCode);
}

void InviteableFriend::OnProfileUpdate(const FriendsProfileUpdateMessage& push) {
    if (TakeProfile(*_client, *_friendInfo, push)) OnProfileUpdated(*this);
}

// ---- InvitedFriend

InvitedFriend::InvitedFriend(IFriendsClientPrivate& client, IFriendsRoom& room, Ref<FriendBase> friendInfo)
    : _client(&client), _room(&room), _friendInfo(std::move(friendInfo)) {
    // Sharing the list's record keeps status and profile the same in both places. The player is
    // looked up separately through `Me()`, and a stranger keeps the record that was passed in.
    if (Ref<IFriendContext> known = client.FriendList()->FindFriendOrNull(_friendInfo->Id))
        _friendInfo = known->FriendInfo();
    else if (_friendInfo->Id == client.Id())
        _friendInfo = client.FriendList()->Me();
    Listen(client.OnFriendStatus, this, &InvitedFriend::OnFriendStatus);
    Listen(client.OnRoomLeave, this, &InvitedFriend::OnRoomLeave);
    Listen(client.OnProfileUpdate, this, &InvitedFriend::OnProfileUpdate);
}

// The member stays in the party until the server tells everybody.
void InvitedFriend::Kick(FriendsDelegate::RoomAnswerCallback callback) {
    if (!_room->ImHost()) return Tell(callback, _room->RoomId(), _kickResult = RoomResult::NotAllowed);
    // After any stored result, a failure included, nothing more is sent and the callback is not
    // called.
    if (_kickResult != RoomResult::None) return;
    _client->KickRoom(_room->RoomId(), _friendInfo->Id,
                      [self = Ref<InvitedFriend>(this), callback](int64_t roomId, RoomResult result) {
                          self->_kickResult = result;
                          // Raised for failures too, so handlers must read `KickResult()`.
                          self->OnKicked(*self);
                          TellSafely(callback, roomId, result);
                      });
}

void InvitedFriend::OnRoomLeave(const RoomLeaveKickEventMessage& push) {
    if (push.FriendId == _friendInfo->Id) OnLeave(*this);
}

void InvitedFriend::OnFriendStatus(const FriendStatusChangedMessage& push) {
    if (TakeStatus(*_friendInfo, push)) OnStatusChanged(*this, push.StatusCode);
}

void InvitedFriend::OnProfileUpdate(const FriendsProfileUpdateMessage& push) {
    if (TakeProfile(*_client, *_friendInfo, push)) OnProfileUpdated(*this);
}

} // namespace FriendsClient
