/*
 * Ties a screen part to the friends client and turns successful logins into calls of Follow and
 * Refresh.
 */
#include "game/ui/friends/FriendsBehaviour.h"

COMPONENT(FriendsBehaviour)

void FriendsBehaviour::OnCreated() {
    Ref<FriendsClient::IFriendsClient> client = _friendsClient ? _friendsClient->Client() : nullptr;
    if (!client) return;
    client->OnInitialized.Subscribe(this, &FriendsBehaviour::OnInitialized);
    // Catches up on a login that happened before this part subscribed.
    if (client->Initialized()) OnInitialized(FriendsClient::FriendInitResult::Success);
}

void FriendsBehaviour::OnInitialized(FriendsClient::FriendInitResult result) {
    if (result != FriendsClient::FriendInitResult::Success) return;
    // The old list is null just at the first success, and the new one is in place before Follow
    // runs.
    if (!std::exchange(FriendList, _friendsClient->Client()->FriendList())) Follow();
    Refresh();
}
