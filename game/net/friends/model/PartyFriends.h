// The people around a party: `InviteableFriend`, whom its host may invite, and `InvitedFriend`, who is in it. The room
// makes both, and closes them when it drops them.
#pragma once

#include "base/Container.h"
#include "game/net/friends/model/ModelHelpers.h"

class ITimeProvider;

namespace FriendsClient {

class InviteableFriend : public Referable {
public:
    using Status = ::FriendsClient::InviteStatus;

    InviteableFriend(IFriendsClientPrivate& client, int64_t roomId, Ref<FriendBase> friendInfo, bool versionMissmatch);
    void Close() { _client->StopListening(this); }

    Event<> OnAccepted, OnRejected; // also by saying nothing
    Event<int32_t> OnStatusChanged;
    Event<InviteableFriend&> OnProfileUpdated;

    const Ref<FriendBase>& FriendInfo() const { return _friendInfo; }
    int64_t RoomId() const { return _roomId; }
    bool VersionMissmatch() const { return _versionMissmatch; }
    Status InviteStatus() const { return _inviteStatus; }
    RoomResult InviteResult() const { return _inviteResult; }
    TimeSpan InviteCooldown() const; // what is left of the pause after the friend has declined
    bool HasInviteCooldown() const { return InviteCooldown() > TimeSpan(); }
    bool CanInvite() const;
    void Invite(FriendsDelegate::RoomAnswerCallback callback);

private:
    void Follow(const Event<const RoomInviteEventMessage&>& answers, Status status, const Event<>& event);
    void OnFriendStatus(const FriendStatusChangedMessage& push);
    void OnProfileUpdate(const FriendsProfileUpdateMessage& push);

    WeakRef<IFriendsClientPrivate> _client;
    Service<ITimeProvider> _time;
    int64_t _roomId;
    Ref<FriendBase> _friendInfo;
    bool _versionMissmatch;
    Status _inviteStatus = Status::None;
    RoomResult _inviteResult = RoomResult::None;
};

class InvitedFriend : public Referable {
public:
    // Takes the friend list's record of that player where there is one.
    InvitedFriend(IFriendsClientPrivate& client, IFriendsRoom& room, Ref<FriendBase> friendInfo);
    void Close() { _client->StopListening(this); }

    Event<InvitedFriend&> OnKicked, OnLeave, OnProfileUpdated;
    Event<InvitedFriend&, int32_t> OnStatusChanged;

    const Ref<FriendBase>& FriendInfo() const { return _friendInfo; }
    RoomResult KickResult() const { return _kickResult; }
    void Kick(FriendsDelegate::RoomAnswerCallback callback); // for the host, once

private:
    void OnRoomLeave(const RoomLeaveKickEventMessage& push);
    void OnFriendStatus(const FriendStatusChangedMessage& push);
    void OnProfileUpdate(const FriendsProfileUpdateMessage& push);

    WeakRef<IFriendsClientPrivate> _client;
    WeakRef<IFriendsRoom> _room;
    Ref<FriendBase> _friendInfo;
    RoomResult _kickResult = RoomResult::None;
};

} // namespace FriendsClient
