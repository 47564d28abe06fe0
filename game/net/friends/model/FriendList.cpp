#include "game/net/friends/model/FriendList.h"

#include "game/net/friends/model/FriendContext.h"
#include "game/net/friends/model/FriendGifts.h"
#include "game/net/friends/model/IncomingFriendInvite.h"
#include "sharedlogic/modules/FriendsModule.h"

namespace FriendsClient {

FriendList::FriendList(IFriendsClientPrivate& client) : _client(&client) {
    Listen(client.OnFriendRemoved, this, &FriendList::OnRemovedPush);
    Listen(client.OnInvite, this, &FriendList::OnInvitePush);
    Listen(client.OnInviteAccepted, this, &FriendList::OnAcceptedPush);
    Listen(client.OnFriendGift, this, &FriendList::OnGiftPush);
    Listen(client.OnFriendStatus, this, &FriendList::OnStatusPush);
    Listen(client.OnInviteExpired, this, &FriendList::OnExpiredPush);
    Listen(client.OnNewFriend, this, &FriendList::OnNewFriendPush);
    Listen(client.OnProfileUpdate, this, &FriendList::OnProfilePush);
}

void FriendList::Close() {
    ResetEvents();
    _client->StopListening(this);
}

void FriendList::ResetEvents() {
    auto clear = [](const auto&... events) { (events.Clear(), ...); };
    clear(OnNewFriend, OnFriendRemoved, OnInvite, OnInviteExpired, OnGift, OnStatusChanged, OnInvitesUpdated,
          OnFriendsUpdated, OnGiftsUpdated, OnMyGiftsUpdated);
}

void FriendList::Reinit(Ref<FriendBase> me, const List<Ref<FriendBase>>& friends,
                        const List<Ref<InviteFriendDescription>>& invites, const List<Ref<GiftDescription>>& gifts) {
    auto all = [](const auto&) { return true; };
    _me = std::move(me);
    CloseAndRemove(_playerContexts, all);
    CloseAndRemove(_invites, all);
    _friendGifts.Clear();
    _nonFriends.Clear();

    for (const Ref<FriendBase>& player : OrEmpty(friends)) {
        if (!player || _playerContexts.Any(IsPlayer(player->Id))) continue;
        List<Ref<GiftDescription>> sent = OrEmpty(gifts).Copy();
        sent.RemoveAll([&](const auto& gift) { return !gift || gift->From != _me->Id || gift->To != player->Id; });
        AddFriend(New<FriendContext>(*_client, player, true, sent));
    }
    for (const Ref<GiftDescription>& gift : OrEmpty(gifts))
        if (gift && gift->To == _me->Id) TakeGift(*gift);
    for (const Ref<InviteFriendDescription>& invite : OrEmpty(invites))
        if (invite) AddInvite(invite->InviteId, invite->FriendInfo, invite->ExpireTime);
}

// ---- who is known

List<Ref<IFriendContext>> FriendList::Friends() const {
    return List<Ref<IFriendContext>>(std::vector<Ref<IFriendContext>>(_playerContexts.begin(), _playerContexts.end()));
}

List<Ref<IIncomingFriendInvite>> FriendList::FriendInvitations() const {
    return List<Ref<IIncomingFriendInvite>>(std::vector<Ref<IIncomingFriendInvite>>(_invites.begin(), _invites.end()));
}

Ref<IFriendContext> FriendList::FindFriendOrNull(QuvId id) const {
    Ref<FriendContext> entry = _playerContexts.Find(IsPlayer(id));
    return entry ? entry : _batchFindCache.Find(IsPlayer(id));
}

void FriendList::FindFriend(QuvId id, std::function<void(const Ref<IFriendContext>&)> callback) {
    if (Ref<IFriendContext> known = FindFriendOrNull(id)) return callback(known);
    _client->FindFriend(id, Bound(this, [this, callback](const Ref<FriendBase>& found) {
                            callback(found ? Remember(found) : nullptr);
                        }));
}

void FriendList::FindFriends(const List<Guid>& playerIds,
                             std::function<void(const List<Ref<IFriendContext>>&)> callback) {
    List<Guid> unknown;
    for (const Guid& id : playerIds)
        if (!unknown.Contains(id)) unknown.Add(id);
    List<Ref<IFriendContext>> result;
    for (const List<Ref<FriendContext>>& entries : {_playerContexts, _batchFindCache})
        for (const Ref<FriendContext>& entry : entries)
            if (const auto& profile = entry->FriendInfo()->Profile; profile && unknown.Remove(profile->PlayerId))
                result.Add(entry);
    if (unknown.IsEmpty()) return callback(result);
    _client->FindFriends(unknown, Bound(this, [this, result, callback](const List<Ref<FriendBase>>& found) {
                             for (const Ref<FriendBase>& player : OrEmpty(found))
                                 if (player) result.Add(Remember(player));
                             callback(result);
                         }));
}

Ref<FriendContext> FriendList::Remember(const Ref<FriendBase>& player) {
    _batchFindCache.Add(New<FriendContext>(*_client, player));
    return _batchFindCache.Last();
}

void FriendList::StatusChanged(int32_t statusId) {
    if (statusId < FriendStatus::Count) return;
    _client->StatusChanged(statusId);
    OnStatusChanged(statusId);
}

// Friends follow their own status.
void FriendList::OnStatusPush(const FriendStatusChangedMessage& push) {
    if (TakeStatus(*_me, push)) return OnStatusChanged(_me->Status);
    for (const Ref<FriendBase>& sender : _nonFriends) TakeStatus(*sender, push);
}

void FriendList::OnProfilePush(const FriendsProfileUpdateMessage& push) {
    if (Ref<IFriendContext> entry = FindFriendOrNull(push.From)) entry->FriendInfo()->Profile = push.Profile;
}

// ---- friendship

void FriendList::AddFriend(const Ref<FriendContext>& entry) {
    entry->OnMyGiftsUpdated.Subscribe(this, [this] { OnMyGiftsUpdated(); });
    _playerContexts.Add(entry);
}

// Who was known before keeps the entry, which screens may hold.
bool FriendList::Befriend(const Ref<FriendBase>& player) {
    if (_playerContexts.Any(IsPlayer(player->Id))) return false;
    Ref<FriendContext> entry = _batchFindCache.Find(IsPlayer(player->Id));
    if (_batchFindCache.Remove(entry))
        *entry->FriendInfo() = *player;
    else
        entry = New<FriendContext>(*_client, player);
    AddFriend(entry);
    entry->Reinit();
    OnNewFriend(*entry);
    OnFriendsUpdated();
    return true;
}

void FriendList::OnAcceptedPush(const FriendsInviteEventMessage& push) {
    if (!push.FriendInfo) return Log::Warning("Invitation {} was accepted by nobody.", push.InviteId);
    Befriend(push.FriendInfo);
}

// The player has invited somebody whose own invitation was waiting.
void FriendList::OnNewFriendPush(const FriendEventMessage& push) {
    Ref<IncomingFriendInvite> invite = _invites.Find(IsPlayer(push.From));
    if (_invites.Remove(invite) && Befriend(invite->FriendInfo())) OnInvitesUpdated();
}

void FriendList::OnRemovedPush(const FriendEventMessage& push) {
    Ref<FriendContext> entry = _playerContexts.Find(IsPlayer(push.From));
    if (!_playerContexts.Remove(entry)) return;
    entry->OnMyGiftsUpdated.Unsubscribe(this);
    _batchFindCache.Add(entry);
    OnFriendRemoved(*entry);
    OnFriendsUpdated();
}

// ---- invitations

Ref<IncomingFriendInvite> FriendList::AddInvite(int64_t id, const Ref<FriendBase>& sender, DateTime expireTime) {
    if (!sender) {
        Log::Warning("Invitation {} comes from nobody.", id);
        return nullptr;
    }
    CloseAndRemove(_invites, IsPlayer(sender->Id)); // that was withdrawn, and would have stayed until it is answered
    _invites.Add(New<IncomingFriendInvite>(*_client, id, sender, expireTime));
    Listen(_invites.Last()->OnAnswerSent, this, &FriendList::OnInviteAnswered);
    return _invites.Last();
}

void FriendList::OnInvitePush(const FriendsInviteEventMessage& push) {
    Ref<IncomingFriendInvite> invite = AddInvite(push.InviteId, push.FriendInfo, push.ExpireTime);
    if (!invite) return;
    OnInvite(*invite);
    OnInvitesUpdated();
}

void FriendList::OnInviteAnswered(IIncomingFriendInvite& invite, InviteFriendResult) {
    if (invite.SendResult() == InviteFriendResult::None) return;
    if (invite.Accepted()) Befriend(invite.FriendInfo());
    int64_t id = dynamic_cast<IncomingFriendInvite&>(invite).InviteId(); // a new login may have brought it anew
    CloseAndRemove(_invites, [id](const Ref<IncomingFriendInvite>& one) { return one->InviteId() == id; });
    OnInvitesUpdated();
}

void FriendList::OnExpiredPush(const FriendsInviteEventMessage& push) {
    Ref<IncomingFriendInvite> invite = _invites.Find([&](const auto& one) { return one->InviteId() == push.InviteId; });
    if (!_invites.Remove(invite)) return;
    OnInviteExpired(*invite);
    OnInvitesUpdated();
}

// ---- gifts

// The server may list one that it is about to hear of.
List<Ref<IFriendGift>> FriendList::Gifts() const {
    List<Ref<IFriendGift>> gifts = _friendGifts.Copy();
    if (_friendsModule) gifts.RemoveAll([this](const auto& gift) { return _friendsModule->WasGranted(gift->Id()); });
    return gifts;
}

List<Ref<IFriendMyGift>> FriendList::MyGifts() const {
    List<Ref<IFriendMyGift>> gifts;
    for (const Ref<FriendContext>& entry : _playerContexts) gifts.AddRange(entry->MyGifts());
    return gifts;
}

void FriendList::TakeGift(const GiftDescription& gift) {
    Ref<FriendBase> sender = gift.FriendInfo;
    if (sender)
        _nonFriends.Add(sender);
    else if (Ref<FriendContext> entry = _playerContexts.Find(IsPlayer(gift.From)))
        sender = entry->FriendInfo();
    else
        return Log::Warning("Gift {} comes from nobody.", gift.Id);
    AddGift(gift.Id, sender, gift.GameSpecificId);
}

Ref<IFriendGift> FriendList::AddGift(int64_t id, const Ref<FriendBase>& sender, int32_t gameSpecificId) {
    _friendGifts.Add(New<FriendGift>(*_client, id, sender, gameSpecificId));
    Listen(_friendGifts.Last()->OnClaimResult, this, &FriendList::OnClaimResult);
    return _friendGifts.Last();
}

void FriendList::OnGiftPush(const FriendGiftEventMessage& push) {
    Ref<FriendContext> sender = _playerContexts.Find(IsPlayer(push.From));
    if (!sender) return;
    OnGift(*AddGift(push.GiftId, sender->FriendInfo(), push.GameSpecificId));
    OnGiftsUpdated();
}

void FriendList::OnClaimResult(IFriendGift&, GiftResult) {
    if (_friendGifts.RemoveAll([](const Ref<IFriendGift>& gift) { return gift->Claimed(); }) > 0) OnGiftsUpdated();
}

} // namespace FriendsClient
