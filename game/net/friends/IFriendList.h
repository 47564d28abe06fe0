// The player's friends, their gifts, and invitations both ways, as the screens see them. The list stays the same object
// for the whole run; every login to the friends server replaces what is in it, without an event.
#pragma once

#include "game/net/friends/FriendsDelegate.h"

namespace FriendsClient {

// A gift that the player has received.
class IFriendGift : public Referable {
public:
    virtual int64_t Id() const = 0;
    virtual const Ref<FriendBase>& FriendInfo() const = 0; // the sender
    virtual int32_t GameSpecificId() const = 0;
    virtual bool Claimed() const = 0;
    virtual bool IsBeingClaimed() const = 0; // asked for, and not yet answered
    virtual void Claim(FriendsDelegate::FriendGiftCallback callback) = 0;

    Event<IFriendGift&, GiftResult> OnClaimResult;
};

// A gift that the player has sent.
class IFriendMyGift : public Referable {
public:
    virtual QuvId FriendId() const = 0;
    virtual int32_t GameSpecificId() const = 0;
    virtual bool IsClaimed() const = 0;
    virtual GiftResult SentResult() const = 0;
    virtual void Send(FriendsDelegate::FriendGiftCallback callback) = 0; // once
    virtual void Close() = 0;

    Event<IFriendMyGift&> OnClaimed;
    Event<IFriendMyGift&, GiftResult> OnSent;
};

// The player's invitation to somebody to become a friend.
class IFriendInviteContext : public Referable {
public:
    virtual QuvId FriendId() const = 0;
    virtual int64_t InviteId() const = 0; // 0 until the server has answered
    virtual InviteFriendResult Result() const = 0;
    virtual InviteStatus Status() const = 0;
    virtual bool CanResend() const = 0;
    virtual void Send() = 0;
    virtual bool Cancel() = 0;

    Event<IFriendInviteContext&> OnAccept, OnReject, OnExpired;
    Event<IFriendInviteContext&, InviteFriendResult> OnInviteSendResult;
};

// Somebody's invitation to the player.
class IIncomingFriendInvite : public Referable {
public:
    virtual const Ref<FriendBase>& FriendInfo() const = 0;
    virtual DateTime ExpireTime() const = 0;
    virtual InviteFriendResult SendResult() const = 0;
    virtual bool Accepted() const = 0;
    virtual bool Canceled() const = 0;
    virtual bool Expired() const = 0;
    // While an answer is under way or given, these do nothing and never call back.
    virtual void Accept(FriendsDelegate::InviteFriendCallback callback) = 0;
    virtual void Reject(FriendsDelegate::InviteFriendCallback callback) = 0;

    Event<IIncomingFriendInvite&, InviteFriendResult> OnAnswerSent;
    Event<IIncomingFriendInvite&> OnCancel, OnExpired;
    Event<IIncomingFriendInvite&, int32_t> OnStatusChanged;
};

// Another player: a friend, a former one, or somebody who was looked up.
class IFriendContext : public Referable {
public:
    virtual const Ref<FriendBase>& FriendInfo() const = 0;
    virtual bool IsMyFriend() const = 0;
    virtual bool CanSendGift() const = 0;
    virtual const List<Ref<IFriendMyGift>>& MyGifts() const = 0; // sent and not yet claimed
    virtual List<Ref<IFriendGift>> Gifts() const = 0;            // received from this player
    virtual const Ref<IFriendInviteContext>& InviteContext() const = 0;

    // Sends nothing: call `Send` on the result. An invitation that is still pending comes back as it is.
    virtual Ref<IFriendInviteContext> InviteFriend(FriendsDelegate::InviteFriendCallback callback) = 0;
    virtual void RemoveFriend() = 0;
    virtual Ref<IFriendMyGift> SendGift(int32_t giftId, FriendsDelegate::FriendGiftCallback callback) = 0;

    Event<IFriendContext&> OnFriendInfoChanged; // never raised; a new profile comes with `OnProfileUpdated`
    Event<IFriendContext&> OnRemovedFromFriends, OnProfileUpdated;
    Event<IFriendContext&, int32_t> OnStatusChanged;
    Event<IFriendContext&, IFriendGift&> OnGift;
};

class IFriendList : public Referable {
public:
    virtual const Ref<FriendBase>& Me() const = 0;
    virtual List<Ref<IFriendContext>> Friends() const = 0;
    virtual List<Ref<IIncomingFriendInvite>> FriendInvitations() const = 0;
    virtual List<Ref<IFriendGift>> Gifts() const = 0; // received and not yet claimed
    virtual List<Ref<IFriendMyGift>> MyGifts() const = 0;

    // Whoever is known comes at once, others when the server has answered.
    virtual void FindFriend(QuvId id, std::function<void(const Ref<IFriendContext>&)> callback) = 0;
    virtual void FindFriends(const List<Guid>& playerIds,
                             std::function<void(const List<Ref<IFriendContext>>&)> callback) = 0;
    virtual Ref<IFriendContext> FindFriendOrNull(QuvId id) const = 0;
    virtual void StatusChanged(int32_t statusId) = 0; // the game's own statuses only

    Event<IFriendContext&> OnNewFriend, OnFriendRemoved;
    Event<IIncomingFriendInvite&> OnInvite, OnInviteExpired;
    Event<IFriendGift&> OnGift;
    Event<int32_t> OnStatusChanged; // the player's own
    Event<> OnInvitesUpdated, OnFriendsUpdated, OnGiftsUpdated, OnMyGiftsUpdated;
};

} // namespace FriendsClient
