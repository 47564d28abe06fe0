// Keeps the player's party, makes new ones, and turns the server's invitations into objects for the screens. Whoever is
// not simply online declines them without being asked.
#pragma once

#include "game/net/friends/model/ModelHelpers.h"

#include <unordered_map>

namespace FriendsClient {

class FriendsRoom;

class Lobby : public ILobby {
public:
    Lobby(IFriendsClientPrivate& client, bool dontClose);
    void Reinit(bool dontClose); // after a new login, which no party outlasts
    void Dispose();
    void ResetEvents();

    bool MuteBattleInvitations() const override { return _client->MuteBattleInvitations(); }
    void SetMuteBattleInvitations(bool mute) override { _client->SetMuteBattleInvitations(mute); }
    Ref<IFriendsRoom> Room() const override;
    Ref<IFriendsRoom> GetRoom(int64_t roomId) const override;
    void CreateRoom(TimeSpan autostartDelay, const String& gameSpecificData, CreateRoomCallback callback) override;

private:
    void OnInvitePush(const RoomInviteEventMessage& push);
    void OnJoinPush(const RoomJoinEventMessage& push);
    void OnInfoPush(const RoomInfoEventMessage& push);
    void OnRoomInfo(int64_t roomId);

    WeakRef<IFriendsClientPrivate> _client;
    Ref<FriendsRoom> _room;
    std::unordered_map<int64_t, Ref<FriendsRoom>> _roomCache; // those that the server has described
    bool _dontClose;                                          // parties outlast the start of their battle
};

} // namespace FriendsClient
