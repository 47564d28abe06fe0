// Remembers the players of a finished match who are no friends yet, so that the friends' screen can offer them. It
// waits for the friends' client when that is not ready.
#pragma once

#include "base/Container.h"
#include "base/Guid.h"

class IBattleFriends;
class RequestQueue;
namespace S {
struct PlayerScores;
}

class FriendProposals : public Referable {
public:
    void ProposeFriends(const List<Ref<S::PlayerScores>>& scores);

private:
    void FindFriends(bool initialized);

    List<Guid> _purposedPlayers;
    Service<IBattleFriends> _friendsClient;
    Service<RequestQueue> _requestQueue;
};
