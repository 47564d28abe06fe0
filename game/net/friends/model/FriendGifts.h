// Gifts between friends: those received, which the friend list keeps until they are claimed, and those sent, which
// count against a limit until the friend has claimed them.
#pragma once

#include "game/net/friends/model/ModelHelpers.h"

namespace FriendsClient {

class FriendGift : public IFriendGift {
public:
    FriendGift(IFriendsClientPrivate& client, int64_t id, Ref<FriendBase> sender, int32_t gameSpecificId)
        : _client(&client), _id(id), _sender(std::move(sender)), _gameSpecificId(gameSpecificId) {}

    int64_t Id() const override { return _id; }
    const Ref<FriendBase>& FriendInfo() const override { return _sender; }
    int32_t GameSpecificId() const override { return _gameSpecificId; }
    bool Claimed() const override { return _claimed; }
    bool IsBeingClaimed() const override { return _isBeingClaimed; }
    void Claim(FriendsDelegate::FriendGiftCallback callback) override;

private:
    WeakRef<IFriendsClientPrivate> _client;
    int64_t _id;
    Ref<FriendBase> _sender;
    int32_t _gameSpecificId;
    bool _claimed = false, _isBeingClaimed = false;
};

class FriendMyGift : public IFriendMyGift {
public:
    FriendMyGift(IFriendsClientPrivate& client, int64_t id, QuvId friendId, int32_t gameSpecificId); // id 0: unsent

    int64_t Id() const { return _id; }
    QuvId FriendId() const override { return _friendId; }
    int32_t GameSpecificId() const override { return _gameSpecificId; }
    bool IsClaimed() const override { return _isClaimed; }
    GiftResult SentResult() const override { return _sentResult; }
    void Send(FriendsDelegate::FriendGiftCallback callback) override;
    void Close() override { _client->StopListening(this); }

private:
    void OnGiftClaimed(const FriendGiftEventMessage& push);

    WeakRef<IFriendsClientPrivate> _client;
    int64_t _id;
    QuvId _friendId;
    int32_t _gameSpecificId;
    bool _giftSent, _isClaimed = false;
    GiftResult _sentResult = GiftResult::None;
};

} // namespace FriendsClient
