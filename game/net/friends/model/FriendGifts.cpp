#include "game/net/friends/model/FriendGifts.h"

namespace FriendsClient {

void FriendGift::Claim(FriendsDelegate::FriendGiftCallback callback) {
    _isBeingClaimed = true;
    _client->ClaimGift(_id, [self = Ref<FriendGift>(this), callback](int64_t, GiftResult result, DateTime nextGift) {
        self->_isBeingClaimed = false;
        self->_claimed = result == GiftResult::Success;
        self->OnClaimResult(*self, result);
        Tell(callback, self->_id, result, nextGift);
    });
}

FriendMyGift::FriendMyGift(IFriendsClientPrivate& client, int64_t id, QuvId friendId, int32_t gameSpecificId)
    : _client(&client), _id(id), _friendId(friendId), _gameSpecificId(gameSpecificId), _giftSent(id != 0) {
    Listen(client.OnFriendGiftClaimed, this, &FriendMyGift::OnGiftClaimed);
}

void FriendMyGift::Send(FriendsDelegate::FriendGiftCallback callback) {
    if (std::exchange(_giftSent, true)) return;
    _client->SendGift(_friendId, _gameSpecificId,
                      [self = Ref<FriendMyGift>(this), callback](int64_t id, GiftResult result, DateTime nextGift) {
                          self->_sentResult = result;
                          self->_id = id;
                          self->OnSent(*self, result);
                          Tell(callback, id, result, nextGift);
                      });
}

void FriendMyGift::OnGiftClaimed(const FriendGiftEventMessage& push) {
    if (push.From != _friendId || push.GiftId != _id) return;
    _isClaimed = true;
    OnClaimed(*this);
    Close();
}

} // namespace FriendsClient
