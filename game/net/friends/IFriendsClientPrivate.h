// The friends client as the friend list and the lobby see it: every command, and an event for everything that the
// server sends unasked. Owners subscribe before what they make, so that they hear each event first.
#pragma once

#include "game/net/friends/IFriendsClient.h"

namespace FriendsClient {

class IFriendsClientPrivate : public IFriendsClient {
public:
    Event<const FriendsInviteEventMessage&> OnInvite, OnInviteAccepted, OnInviteRejected, OnInviteCanceled,
        OnInviteExpired;
    Event<const FriendEventMessage&> OnNewFriend, OnFriendRemoved;
    Event<const FriendStatusChangedMessage&> OnFriendStatus;
    Event<const FriendsProfileUpdateMessage&> OnProfileUpdate;
    Event<const FriendGiftEventMessage&> OnFriendGift, OnFriendGiftClaimed;
    Event<const RoomInviteEventMessage&> OnRoomInvite, OnRoomAccept, OnRoomReject, OnRoomAutoReject;
    Event<const RoomJoinEventMessage&> OnRoomJoin;
    Event<const RoomLeaveKickEventMessage&> OnRoomLeave, OnRoomKick;
    Event<const RoomInfoEventMessage&> OnRoomInfo, OnRoomStartBattle;
    Event<const RoomChangeHostEventMessage&> OnRoomNewHost;
    Event<const RoomGameDataMessage&> OnRoomGameData;
    Event<const RoomCountdownEventMessage&> OnRoomCountdown;
    virtual void StopListening(const Referable* owner) = 0; // to all of these

    TimeSpan RoomReinviteCooldown{0, 0, 20};     // after a friend has declined a party
    TimeSpan BattleStartDecisionDelay{0, 0, 15}; // added to a new room's delay

    virtual void Start() = 0;
    virtual void Stop() = 0;
    virtual bool MuteBattleInvitations() const = 0;
    virtual void SetMuteBattleInvitations(bool mute) = 0;
    virtual DateTime GetRoomInviteCooldown(QuvId friendId) const = 0; // until when
    int32_t GiftsStackSize() const { return Config().GiftsStackSize; }
    virtual List<Ref<FriendBase>> GetFriends() const = 0;
    virtual bool IsMyFriend(QuvId id) const = 0;
    virtual void IncomingInvite(const FriendsInviteEventMessage& invite) = 0; // as if the server had sent it

    // ---- the invitations that the player has sent
    virtual Ref<IFriendInviteContext> GetInvitationByFriend(QuvId friendId) const = 0;
    virtual Ref<IFriendInviteContext> CreateInvitaion(QuvId friendId, FriendsDelegate::InviteFriendCallback) = 0;
    virtual void RemoveInvitationByFriend(QuvId friendId) = 0;

    // ---- commands
    virtual void FindFriend(QuvId id, FriendsDelegate::FindFriendCallback) = 0;
    virtual void FindFriends(const List<Guid>& playerIds, FriendsDelegate::FindFriendsCallback) = 0;
    virtual void InviteFriend(QuvId id, FriendsDelegate::InviteFriendCallback) = 0;
    virtual void InviteFriendAnswer(int64_t inviteId, bool accept, FriendsDelegate::InviteFriendCallback) = 0;
    virtual bool InviteFriendCancel(int64_t inviteId) = 0;
    virtual void RemoveFriend(QuvId id, FriendsDelegate::FriendsClientCallback) = 0;
    virtual void CreateRoom(TimeSpan autostartDelay, const String& data, FriendsDelegate::CreateRoomAnswerCallback) = 0;
    virtual void InviteRoom(int64_t roomId, QuvId friendId, FriendsDelegate::RoomAnswerCallback) = 0;
    virtual void InviteRoomAnswer(int64_t roomId, bool accept, FriendsDelegate::RoomAnswerCallback) = 0;
    virtual void LeaveRoom(int64_t roomId, FriendsDelegate::FriendsClientCallback) = 0;
    virtual void KickRoom(int64_t roomId, QuvId friendId, FriendsDelegate::RoomAnswerCallback) = 0;
    virtual void StartBattle(int64_t roomId, const String& data, FriendsDelegate::StartBattleCallback) = 0;
    virtual void RoomUpdate(int64_t roomId, const String& data) = 0;
    virtual void SendGift(QuvId friendId, int32_t gameSpecificId, FriendsDelegate::FriendGiftCallback) = 0;
    virtual void ClaimGift(int64_t giftId, FriendsDelegate::FriendGiftCallback) = 0;
    virtual void StatusChanged(int32_t statusId) = 0;
};

} // namespace FriendsClient
