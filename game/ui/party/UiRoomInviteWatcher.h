// Stands in the hangar's scene and asks the player about every invitation to a party. Only those who are simply online
// are invited, so it also ends the status "in battle" on their return.
#pragma once

#include "game/ui/friends/FriendsBehaviour.h"

class UiRoomInviteWatcher : public FriendsBehaviour {
protected:
    void OnStarted() override;
    void Follow() override;

private:
    void OnRoomInvite(const Ref<FriendsClient::IIncomingRoomInvite>& invite);
    void AcceptInvitation(const Ref<FriendsClient::IIncomingRoomInvite>& invite);
    void AcceptCallback(FriendsClient::RoomResult result);
};
