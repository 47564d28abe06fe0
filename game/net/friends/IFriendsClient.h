// The friends service as the game sees it; `EngineFriendsClient` hands it out. There is no friend list and no lobby
// until the first login has succeeded.
#pragma once

#include "game/net/friends/IFriendList.h"
#include "game/net/friends/ILobby.h"

namespace FriendsClient {

class IFriendsClient : public Referable {
public:
    virtual QuvId Id() const = 0;
    virtual bool IsConnected() const = 0;
    virtual bool Initialized() const = 0; // stays true when the connection is lost
    virtual int32_t Status() const = 0;
    virtual void SetStatus(int32_t status) = 0;
    virtual Ref<IFriendList> FriendList() const = 0;
    virtual Ref<ILobby> Lobby() const = 0;
    virtual SharedConfig Config() const = 0;

    Event<FriendInitResult> OnInitialized; // after every login, and so after every new connection
    Event<> OnConnected, OnConnectionError, OnDisconnected;
};

} // namespace FriendsClient
