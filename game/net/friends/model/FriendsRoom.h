// One party as this player sees it: its members, whom the host can still invite, and the game's data for it. It follows
// the server until it is left or its battle starts.
#pragma once

#include "base/Container.h"
#include "game/net/friends/model/ModelHelpers.h"

class ITimeProvider;

namespace FriendsClient {

class FriendsRoom : public IFriendsRoom {
public:
    using Status = ::FriendsClient::RoomStatus;

    FriendsRoom(IFriendsClientPrivate& client, int64_t roomId, QuvId owner, TimeSpan battleTimeout, int32_t partyLimit,
                String data, bool dontClose);
    FriendsRoom(IFriendsClientPrivate& client, const RoomInfoEventMessage& info, bool dontClose);

    Event<int64_t> OnRoomInfo; // the server has described it

    int64_t RoomId() const override { return _roomId; }
    bool ImHost() const override { return _imHost; }
    Status RoomStatus() const override { return _status; }
    int32_t PartyLimit() const override { return _partyLimit; }
    const List<Ref<InvitedFriend>>& Party() const override { return _party; }
    const List<Ref<InviteableFriend>>& CanInvite() const override { return _canInvite; }
    const String& GameSpecificData() const override { return _gameSpecificData; }
    void SetGameSpecificData(const String& data) override;
    TimeSpan BattleCountdown() const override;
    void Leave(FriendsDelegate::FriendsClientCallback callback = {}) override;
    void StartBattle(FriendsDelegate::StartBattleCallback callback) override;

private:
    template <class Push> void Follow(const Event<const Push&>& event, void (FriendsRoom::*method)(const Push&));
    bool IsMember(QuvId id) const;
    void Join(const Ref<FriendBase>& player);
    void InitCanInvite();
    void AddInvitable(const Ref<FriendBase>& player);
    void MoveToInvitable(QuvId id);
    void UpdateRoomInfo(const RoomInfoEventMessage& info);
    void Shut();

    void OnAcceptPush(const RoomInviteEventMessage& push);
    void OnJoinPush(const RoomJoinEventMessage& push);
    void OnLeavePush(const RoomLeaveKickEventMessage& push);
    void OnKickPush(const RoomLeaveKickEventMessage& push);
    void OnInfoPush(const RoomInfoEventMessage& push);
    void OnStartBattlePush(const RoomInfoEventMessage& push);
    void OnNewHostPush(const RoomChangeHostEventMessage& push);
    void OnCountdownPush(const RoomCountdownEventMessage& push);
    void OnGameDataPush(const RoomGameDataMessage& push);
    void OnStatusPush(const FriendStatusChangedMessage& push);
    void OnFriendRemovedPush(const FriendEventMessage& push);
    void OnFriendAdded(IFriendContext& added);

    WeakRef<IFriendsClientPrivate> _client;
    Service<ITimeProvider> _time;
    int64_t _roomId;
    Status _status = Status::Party;
    bool _imHost, _dontClose;
    int32_t _partyLimit;
    String _gameSpecificData;
    DateTime _battleStartTime;
    List<Ref<InvitedFriend>> _party;
    List<Ref<InviteableFriend>> _canInvite;
};

} // namespace FriendsClient
