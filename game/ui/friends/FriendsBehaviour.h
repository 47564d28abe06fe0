// Base of every screen part that shows something of the friends service. It waits for the first login, which may come
// before or long after the part is made; without the service neither call comes.
#pragma once

#include "game/net/friends/EngineFriendsClient.h"
#include "game/services/texts/ILocalization.h"

class FriendsBehaviour : public engine::Behaviour {
protected:
    void OnCreated() override;
    virtual void OnInitialized(FriendsClient::FriendInitResult result);
    virtual void Follow() {}  // once: the list and the lobby are there, and stay the same objects
    virtual void Refresh() {} // after that and every later login, which replaces their contents without an event

    Service<EngineFriendsClient> _friendsClient;
    Service<ILocalization> _localization;
    Ref<FriendsClient::IFriendList> FriendList; // none before the first login
};
