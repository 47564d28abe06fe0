// Stands in the hangar's scene and asks the player about every invitation to a party. Only those who are simply online
// are invited, so it also ends the status "in battle" on their return.
#pragma once

#include "game/ui/friends/FriendsBehaviour.h"

#include <unordered_map>

namespace Keldrath {
class MessageBoxScreen;
}

class UiRoomInviteWatcher : public FriendsBehaviour {
protected:
    void OnStarted() override;
    void Follow() override;

private:
    void OnRoomInvite(const Ref<FriendsClient::IIncomingRoomInvite>& invite);
    void AcceptInvitation(const Ref<FriendsClient::IIncomingRoomInvite>& invite);
    void AcceptCallback(FriendsClient::RoomResult result);

    std::unordered_map<S::QuvId, Ref<Keldrath::MessageBoxScreen>> _questions; // the last one about each friend's party
};
