/*
 * Gathers player ids from a match's score lines, leaving out empty ids, the local player and ids
 * already waiting. FindFriends then asks the client which are strangers and marks those as
 * invitable, either at once or when OnInitialized reports success.
 */
#include "game/battle/match/FriendProposals.h"

#include "game/services/gameserver/RequestQueue.h"
#include "game/social/party/IBattleParty.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/layouts/BattleRecords.h"

void FriendProposals::ProposeFriends(const List<Ref<S::PlayerScores>>& scores) {
    if (!_friendsClient || !_friendsClient->Enabled()) return;
    for (const Ref<S::PlayerScores>& line : scores) {
        const Guid& player = line->playerId;
        if (!player.IsEmpty() && player != _requestQueue->PlayerId() && !_purposedPlayers.Contains(player))
            _purposedPlayers.Add(player);
    }
    if (_purposedPlayers.IsEmpty()) return;
    if (_friendsClient->Initialized())
        FindFriends(true);
    else
        _friendsClient->OnInitialized.Subscribe(this, &FriendProposals::FindFriends);
}

void FriendProposals::FindFriends(bool initialized) {
    if (!initialized) return;
    _friendsClient->OnInitialized.Unsubscribe(this);
    if (_purposedPlayers.IsEmpty()) return;
    // Emptying the list while handing it over keeps a repeated call from asking for the same
    // players; the test above ends it.
    _friendsClient->FindStrangers(std::exchange(_purposedPlayers, {}), [](const List<uint32_t>& strangers) {
        if (!strangers.IsEmpty()) SharedLogicCommand::FriendsModule::SetInvitableFromBattle(strangers);
    });
}
