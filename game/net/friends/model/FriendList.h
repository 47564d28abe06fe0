// The player's friends, received gifts and incoming invitations, kept up to date from what the server sends. It also
// remembers everybody who was looked up or has been a friend. Its lists are handed out as copies, so a subscriber may
// walk one while it changes.
#pragma once

#include "base/Container.h"
#include "game/net/friends/model/ModelHelpers.h"

class FriendsModule;

namespace FriendsClient {

class FriendContext;
class IncomingFriendInvite;

class FriendList : public IFriendList {
public:
    explicit FriendList(IFriendsClientPrivate& client); // empty until `Reinit`
    // Takes over what a login has brought, without an event. Records that lack their player are left out.
    void Reinit(Ref<FriendBase> me, const List<Ref<FriendBase>>& friends,
                const List<Ref<InviteFriendDescription>>& invites, const List<Ref<GiftDescription>>& gifts);
    void Close();
    void ResetEvents();

    const Ref<FriendBase>& Me() const override { return _me; }
    List<Ref<IFriendContext>> Friends() const override;
    List<Ref<IIncomingFriendInvite>> FriendInvitations() const override;
    List<Ref<IFriendGift>> Gifts() const override;
    List<Ref<IFriendMyGift>> MyGifts() const override;

    void FindFriend(QuvId id, std::function<void(const Ref<IFriendContext>&)> callback) override;
    void FindFriends(const List<Guid>& playerIds,
                     std::function<void(const List<Ref<IFriendContext>>&)> callback) override;
    Ref<IFriendContext> FindFriendOrNull(QuvId id) const override;
    void StatusChanged(int32_t statusId) override;

private:
    void TakeGift(const GiftDescription& gift);
    Ref<IFriendGift> AddGift(int64_t id, const Ref<FriendBase>& sender, int32_t gameSpecificId);
    Ref<IncomingFriendInvite> AddInvite(int64_t id, const Ref<FriendBase>& sender, DateTime expireTime);
    void AddFriend(const Ref<FriendContext>& entry);
    bool Befriend(const Ref<FriendBase>& player); // false for one who is a friend already
    Ref<FriendContext> Remember(const Ref<FriendBase>& player);

    void OnClaimResult(IFriendGift& gift, GiftResult result);
    void OnInviteAnswered(IIncomingFriendInvite& invite, InviteFriendResult result);
    void OnInvitePush(const FriendsInviteEventMessage& push);
    void OnAcceptedPush(const FriendsInviteEventMessage& push);
    void OnExpiredPush(const FriendsInviteEventMessage& push);
    void OnNewFriendPush(const FriendEventMessage& push);
    void OnRemovedPush(const FriendEventMessage& push);
    void OnStatusPush(const FriendStatusChangedMessage& push);
    void OnGiftPush(const FriendGiftEventMessage& push);
    void OnProfilePush(const FriendsProfileUpdateMessage& push);

    WeakRef<IFriendsClientPrivate> _client;
    Service<FriendsModule> _friendsModule;
    Ref<FriendBase> _me;
    List<Ref<FriendContext>> _playerContexts; // the friends
    List<Ref<FriendContext>> _batchFindCache; // all others
    List<Ref<IncomingFriendInvite>> _invites;
    List<Ref<IFriendGift>> _friendGifts;
    List<Ref<FriendBase>> _nonFriends; // senders whose record came with their gift
};

} // namespace FriendsClient
