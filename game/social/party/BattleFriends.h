// The friends service as the way into a battle needs it: the party, the player's status, and who is no friend yet.
#pragma once

#include "base/Container.h"
#include "game/social/party/IBattleParty.h"

class EngineFriendsClient;
namespace FriendsClient {
class IFriendsRoom;
}

class BattleFriends : public IBattleFriends, public IDependent {
public:
    static Ref<IBattleParty> PartyOf(const Ref<FriendsClient::IFriendsRoom>& room); // none for none

    Ref<IBattleParty> ActiveRoom() const override;
    std::optional<GameTypeMode> PartyMode() const override;
    void SetInBattle(bool inBattle) override;
    bool Enabled() const override;
    bool Initialized() const override;
    void FindStrangers(const List<Guid>& players, std::function<void(const List<uint32_t>&)> found) override;
    void OnInjected() override;

private:
    void FollowLobby();

    Service<EngineFriendsClient> _friendsClient;
};
