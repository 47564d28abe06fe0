/*
 * Each context hears the client's events for all players and picks out its own by comparing ids.
 * Commands go out through the client, and local state follows either from their callbacks or from
 * later events. A gift being sent joins `_friendMyGifts` at once, leaves it if sending fails, and
 * otherwise stays until it is claimed.
 */
#include "game/net/friends/model/FriendContext.h"

#include "game/net/friends/model/FriendGifts.h"
#include "game/services/gameserver/ITimeProvider.h"

namespace FriendsClient {

// `_friendInfo` must stay declared before `_isMyFriend` and `_inviteContext`: their initialisers
// read its id, and the parameter has been moved from by then.
FriendContext::FriendContext(IFriendsClientPrivate& client, Ref<FriendBase> friendInfo, std::optional<bool> isMyFriend,
                             const List<Ref<GiftDescription>>& myGifts)
    : _client(&client), _friendInfo(std::move(friendInfo)),
      _isMyFriend(isMyFriend ? *isMyFriend : client.IsMyFriend(_friendInfo->Id)),
      _inviteContext(client.GetInvitationByFriend(_friendInfo->Id)) {
    // These gifts were sent earlier and have their server ids, so only the claim is still awaited.
    for (const Ref<GiftDescription>& sent : myGifts) {
        _friendMyGifts.Add(New<FriendMyGift>(client, sent->Id, sent->To, sent->GameSpecificId));
        Listen(_friendMyGifts.Last()->OnClaimed, this, &FriendContext::DropMyGift);
    }
    Listen(client.OnFriendRemoved, this, &FriendContext::OnFriendRemoved);
    Listen(client.OnInviteAccepted, this, &FriendContext::OnInviteAccepted);
    Listen(client.OnFriendStatus, this, &FriendContext::OnFriendStatus);
    Listen(client.OnFriendGift, this, &FriendContext::OnFriendGift);
    Listen(client.OnProfileUpdate, this, &FriendContext::OnProfileUpdate);
}

// ---- friendship

Ref<IFriendInviteContext> FriendContext::InviteFriend(FriendsDelegate::InviteFriendCallback callback) {
    if (!_inviteContext || _inviteContext->CanResend())
        _inviteContext = _client->CreateInvitaion(_friendInfo->Id, std::move(callback));
    return _inviteContext;
}

// The entry stays among the friends until the server confirms it.
void FriendContext::RemoveFriend() {
    _client->RemoveFriend(_friendInfo->Id, Bound(this, [this](bool written) {
                              if (!written) return;
                              _client->RemoveInvitationByFriend(_friendInfo->Id);
                              _isMyFriend = false;
                          }));
}

void FriendContext::OnFriendRemoved(const FriendEventMessage& push) {
    if (push.From != _friendInfo->Id) return;
    _client->RemoveInvitationByFriend(push.From);
    // An accepted invitation cannot be resent, so if it were kept, `InviteFriend` would return it
    // instead of making a new one.
    _inviteContext = nullptr;
    _isMyFriend = false;
    OnRemovedFromFriends(*this);
}

void FriendContext::OnInviteAccepted(const FriendsInviteEventMessage& push) {
    if (push.From == _friendInfo->Id) _isMyFriend = true;
}

void FriendContext::OnFriendStatus(const FriendStatusChangedMessage& push) {
    if (TakeStatus(*_friendInfo, push)) OnStatusChanged(*this, push.StatusCode);
}

// The list has stored the profile already.
void FriendContext::OnProfileUpdate(const FriendsProfileUpdateMessage& push) {
    if (push.From == _friendInfo->Id) OnProfileUpdated(*this);
}

// ---- gifts

bool FriendContext::CanSendGift() const {
    int32_t most = _client->GiftsStackSize();
    // With a limit of 3, two unclaimed gifts allow another and three do not; zero or less means no
    // limit. At exactly `NextGift` the answer is still no.
    return (most <= 0 || _friendMyGifts.Count() < most) && _time->Now() > _friendInfo->NextGift;
}

Ref<IFriendMyGift> FriendContext::SendGift(int32_t giftId, FriendsDelegate::FriendGiftCallback callback) {
    if (!CanSendGift()) {
        Tell(callback, 0, GiftResult::NotAllowed, _friendInfo->NextGift);
        return nullptr;
    }
    auto gift = New<FriendMyGift>(*_client, 0, _friendInfo->Id, giftId);
    // Added before the answer comes, so that a second call already counts this gift towards the
    // limit.
    _friendMyGifts.Add(gift);
    gift->OnClaimed.Subscribe(this, [this](IFriendMyGift& claimed) { _friendMyGifts.Remove(&claimed); });
    Listen(gift->OnSent, this, &FriendContext::OnMyGiftSent);
    // The lambda holds the shared record and not `this`, so the new `NextGift` is stored even if
    // the context has gone.
    gift->Send([receiver = _friendInfo, callback](int64_t id, GiftResult result, DateTime nextGift) {
        if (result == GiftResult::Success) receiver->NextGift = nextGift;
        Tell(callback, id, result, nextGift);
    });
    OnMyGiftsUpdated();
    return gift;
}

void FriendContext::OnMyGiftSent(IFriendMyGift& gift, GiftResult result) {
    if (result != GiftResult::Success) DropMyGift(gift);
}

void FriendContext::DropMyGift(IFriendMyGift& gift) {
    gift.Close();
    // Removal comes last because it may release the final reference to `gift`. A gift no longer in
    // the list raises no event.
    if (_friendMyGifts.Remove(&gift)) OnMyGiftsUpdated();
}

List<Ref<IFriendGift>> FriendContext::Gifts() const {
    List<Ref<IFriendGift>> gifts = _client->FriendList()->Gifts();
    gifts.RemoveAll(std::not_fn(IsPlayer(_friendInfo->Id)));
    return gifts;
}

void FriendContext::OnFriendGift(const FriendGiftEventMessage& push) {
    if (push.From != _friendInfo->Id) return;
    // The gift is looked up, not built from the message, so the list must have stored it before
    // this handler runs; otherwise no event is raised.
    if (auto gift = Gifts().Find([&](const Ref<IFriendGift>& one) { return one->Id() == push.GiftId; }))
        OnGift(*this, *gift);
}

} // namespace FriendsClient
