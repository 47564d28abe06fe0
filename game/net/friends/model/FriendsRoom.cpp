#include "game/net/friends/model/FriendsRoom.h"

#include "game/net/friends/model/PartyFriends.h"
#include "game/services/gameserver/ITimeProvider.h"

namespace FriendsClient {

// Only what concerns this room.
template <class Push>
void FriendsRoom::Follow(const Event<const Push&>& event, void (FriendsRoom::*method)(const Push&)) {
    event.Subscribe(this, [this, method](const Push& push) {
        Ref<FriendsRoom> self = this; // whoever hears of it may let go of the room
        if (push.RoomId == _roomId) (this->*method)(push);
    });
}

FriendsRoom::FriendsRoom(IFriendsClientPrivate& client, int64_t roomId, QuvId owner, TimeSpan battleTimeout,
                         int32_t partyLimit, String data, bool dontClose)
    : _client(&client), _roomId(roomId), _imHost(owner == client.Id()), _dontClose(dontClose), _partyLimit(partyLimit),
      _gameSpecificData(std::move(data)), _battleStartTime(_time->Now() + battleTimeout) {
    Follow(client.OnRoomAccept, &FriendsRoom::OnAcceptPush);
    Follow(client.OnRoomJoin, &FriendsRoom::OnJoinPush);
    Follow(client.OnRoomLeave, &FriendsRoom::OnLeavePush);
    Follow(client.OnRoomKick, &FriendsRoom::OnKickPush);
    Follow(client.OnRoomInfo, &FriendsRoom::OnInfoPush);
    Follow(client.OnRoomStartBattle, &FriendsRoom::OnStartBattlePush);
    Follow(client.OnRoomNewHost, &FriendsRoom::OnNewHostPush);
    Follow(client.OnRoomCountdown, &FriendsRoom::OnCountdownPush);
    Follow(client.OnRoomGameData, &FriendsRoom::OnGameDataPush);
    Listen(client.OnFriendStatus, this, &FriendsRoom::OnStatusPush);
    Listen(client.OnFriendRemoved, this, &FriendsRoom::OnFriendRemovedPush);
    Listen(client.FriendList()->OnNewFriend, this, &FriendsRoom::OnFriendAdded);
    if (_imHost) _party.Add(New<InvitedFriend>(client, *this, client.FriendList()->Me()));
    InitCanInvite();
}

FriendsRoom::FriendsRoom(IFriendsClientPrivate& client, const RoomInfoEventMessage& info, bool dontClose)
    : FriendsRoom(client, info.RoomId, info.Host, {}, info.PartyLimit, info.GameSpecificData, dontClose) {
    _battleStartTime = info.Timeout;
    UpdateRoomInfo(info);
}

// ---- what the player does

void FriendsRoom::SetGameSpecificData(const String& data) {
    if (_imHost && data != _gameSpecificData) _client->RoomUpdate(_roomId, data);
    _gameSpecificData = data;
}

TimeSpan FriendsRoom::BattleCountdown() const { return std::max(_battleStartTime - _time->Now(), TimeSpan()); }

void FriendsRoom::Leave(FriendsDelegate::FriendsClientCallback callback) {
    if (_status != Status::Party) return;
    Ref<FriendsRoom> self = this; // whoever hears that it is closed lets go of it
    _status = Status::Left;
    Shut();
    if (IsMember(_client->Id()))
        _client->LeaveRoom(_roomId, [callback](bool written) { TellSafely(callback, written); });
}

void FriendsRoom::StartBattle(FriendsDelegate::StartBattleCallback callback) {
    if (_status != Status::Party) return;
    if (!_imHost) return Tell(callback, RoomResult::NotAllowed);
    _client->StartBattle(_roomId, _gameSpecificData, std::move(callback));
    if (_dontClose) return;
    _status = Status::Battle;
    Shut();
}

// The lists keep their contents: the battle counts the members.
void FriendsRoom::Shut() {
    Ref<FriendsRoom> self = this;
    for (const Ref<InviteableFriend>& one : _canInvite) one->Close();
    for (const Ref<InvitedFriend>& one : _party) one->Close();
    _client->StopListening(this);
    _client->FriendList()->OnNewFriend.Unsubscribe(this);
    OnClosed(*this);
}

// ---- members

bool FriendsRoom::IsMember(QuvId id) const { return _party.Any(IsPlayer(id)); }

void FriendsRoom::Join(const Ref<FriendBase>& player) {
    _party.Add(New<InvitedFriend>(*_client, *this, player));
    OnJoined(*this, player);
    OnPartyChanged(*this);
}

void FriendsRoom::OnAcceptPush(const RoomInviteEventMessage& push) {
    Ref<InviteableFriend> invited = _canInvite.Find(IsPlayer(push.From));
    CloseAndRemove(_canInvite, IsPlayer(push.From));
    if (IsMember(push.From)) return;
    if (invited)
        Join(invited->FriendInfo());
    else if (Ref<IFriendContext> known = _client->FriendList()->Friends().Find(IsPlayer(push.From)))
        Join(known->FriendInfo());
}

void FriendsRoom::OnJoinPush(const RoomJoinEventMessage& push) {
    if (!push.Friend) return Log::Warning("Nobody joined room '{}'.", _roomId);
    QuvId id = push.Friend->Id;
    bool wasInvitable = _imHost && CloseAndRemove(_canInvite, IsPlayer(id)) > 0;
    if (IsMember(id)) return;
    if (_imHost && !wasInvitable) Log::Warning("Unexpected user '{}' joined room '{}'.", id.ToString(), _roomId);
    _battleStartTime = push.Timeout;
    Join(push.Friend);
}

void FriendsRoom::OnLeavePush(const RoomLeaveKickEventMessage& push) {
    MoveToInvitable(push.FriendId);
    OnLeave(*this, push.FriendId);
}

// Who is kicked hears of it twice.
void FriendsRoom::OnKickPush(const RoomLeaveKickEventMessage& push) {
    if (push.FriendId == _client->Id()) {
        _status = Status::Left;
        Shut();
        OnKick(*this, push.FriendId);
    }
    MoveToInvitable(push.FriendId);
    OnKick(*this, push.FriendId);
}

void FriendsRoom::OnStatusPush(const FriendStatusChangedMessage& push) {
    if (!IsMember(push.From) && !_canInvite.Any(IsPlayer(push.From))) return;
    if (push.StatusCode == FriendStatus::Offline) MoveToInvitable(push.From);
    OnFriendStatus(*this, push);
}

void FriendsRoom::MoveToInvitable(QuvId id) {
    Ref<InvitedFriend> member = _party.Find(IsPlayer(id));
    if (!_party.Remove(member)) return;
    member->Close();
    OnPartyChanged(*this);
    if (!_imHost || !_client->IsMyFriend(id)) return;
    AddInvitable(member->FriendInfo());
    OnCanInviteChanged(*this);
}

// ---- whom the host can invite

void FriendsRoom::InitCanInvite() {
    if (!_imHost || !_canInvite.IsEmpty()) return;
    for (const Ref<FriendBase>& player : _client->GetFriends())
        if (!IsMember(player->Id)) AddInvitable(player);
}

void FriendsRoom::AddInvitable(const Ref<FriendBase>& player) {
    const auto& mine = _client->FriendList()->Me()->Profile;
    const auto& theirs = player->Profile;
    bool mismatch = mine && theirs ? mine->Version != theirs->Version : mine || theirs;
    _canInvite.Add(New<InviteableFriend>(*_client, _roomId, player, mismatch));
}

void FriendsRoom::OnFriendAdded(IFriendContext& added) {
    if (!_imHost || IsMember(added.FriendInfo()->Id)) return;
    AddInvitable(added.FriendInfo());
    OnCanInviteChanged(*this);
}

void FriendsRoom::OnFriendRemovedPush(const FriendEventMessage& push) {
    if (CloseAndRemove(_canInvite, IsPlayer(push.From)) > 0) OnCanInviteChanged(*this);
}

// ---- the room itself

// What the description leaves empty stays as it is.
void FriendsRoom::UpdateRoomInfo(const RoomInfoEventMessage& info) {
    if (info.Host) _imHost = info.Host == _client->Id();
    if (info.PartyLimit >= 1) _partyLimit = info.PartyLimit;
    if (!info.Party.IsNullOrEmpty()) {
        CloseAndRemove(_party, [](const auto&) { return true; });
        for (const Ref<FriendBase>& player : info.Party)
            if (player) _party.Add(New<InvitedFriend>(*_client, *this, player));
    }
    if (info.Timeout.Ticks() > _client->BattleStartDecisionDelay.Ticks)
        _battleStartTime = info.Timeout - _client->BattleStartDecisionDelay;
    if (!info.GameSpecificData.IsNullOrEmpty()) SetGameSpecificData(info.GameSpecificData);
    OnPartyChanged(*this);
}

void FriendsRoom::OnInfoPush(const RoomInfoEventMessage& push) {
    UpdateRoomInfo(push);
    OnRoomInfo(_roomId);
}

void FriendsRoom::OnStartBattlePush(const RoomInfoEventMessage& push) {
    if (!_dontClose) _status = Status::Battle;
    UpdateRoomInfo(push);
    if (push.Timeout < _time->Now() || !_time->IsSynced())
        OnBattleAlreadyStarted(*this);
    else
        OnStartBattle(*this);
    if (!_dontClose) Shut();
}

void FriendsRoom::OnNewHostPush(const RoomChangeHostEventMessage& push) {
    if (_status != Status::Party) return;
    _imHost = push.NewHost == _client->Id();
    _battleStartTime = push.Timeout;
    if (!_imHost) return;
    InitCanInvite();
    OnImHost(*this);
}

void FriendsRoom::OnCountdownPush(const RoomCountdownEventMessage& push) {
    _battleStartTime = push.Timeout;
    OnRoomCountdown(*this, push.Timeout - _time->Now());
}

void FriendsRoom::OnGameDataPush(const RoomGameDataMessage& push) {
    if (_imHost) return;
    _gameSpecificData = push.GameSpecificId;
    OnGameData(*this, push.GameSpecificId);
}

} // namespace FriendsClient
