// One other player in the friend list: whether they are a friend, the gifts between the two, and the player's
// invitation to them. Its record is shared with the list and with parties, so a change shows everywhere.
#pragma once

#include "base/Container.h"
#include "game/net/friends/model/ModelHelpers.h"

#include <optional>

class ITimeProvider;

namespace FriendsClient {

class FriendContext : public IFriendContext {
public:
    // Without `isMyFriend` it asks the client.
    FriendContext(IFriendsClientPrivate& client, Ref<FriendBase> friendInfo, std::optional<bool> isMyFriend = {},
                  const List<Ref<GiftDescription>>& myGifts = {});
    void Reinit() { _isMyFriend = _client->IsMyFriend(_friendInfo->Id); }
    void Close() { _client->StopListening(this); }

    Event<> OnMyGiftsUpdated;

    const Ref<FriendBase>& FriendInfo() const override { return _friendInfo; }
    bool IsMyFriend() const override { return _isMyFriend; }
    bool CanSendGift() const override;
    const List<Ref<IFriendMyGift>>& MyGifts() const override { return _friendMyGifts; }
    List<Ref<IFriendGift>> Gifts() const override;
    const Ref<IFriendInviteContext>& InviteContext() const override { return _inviteContext; }

    Ref<IFriendInviteContext> InviteFriend(FriendsDelegate::InviteFriendCallback callback) override;
    void RemoveFriend() override;
    Ref<IFriendMyGift> SendGift(int32_t giftId, FriendsDelegate::FriendGiftCallback callback) override;

private:
    void OnMyGiftSent(IFriendMyGift& gift, GiftResult result);
    void DropMyGift(IFriendMyGift& gift);
    void OnFriendRemoved(const FriendEventMessage& push);
    void OnInviteAccepted(const FriendsInviteEventMessage& push);
    void OnFriendStatus(const FriendStatusChangedMessage& push);
    void OnFriendGift(const FriendGiftEventMessage& push);
    void OnProfileUpdate(const FriendsProfileUpdateMessage& push);

    WeakRef<IFriendsClientPrivate> _client;
    Service<ITimeProvider> _time;
    Ref<FriendBase> _friendInfo;
    bool _isMyFriend;
    Ref<IFriendInviteContext> _inviteContext;
    List<Ref<IFriendMyGift>> _friendMyGifts; // oldest first
};

} // namespace FriendsClient
