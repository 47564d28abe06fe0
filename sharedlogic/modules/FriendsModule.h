// Better battle rewards for playing with friends, out of daily pools that gifts enlarge; and the players met in recent
// battles, who may be invited.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/layouts/QuvId.h"

class VeridirozOzovodedAvizuz;

class FriendsModule : public SharedLogicModule<FriendsState> {
public:
    int32_t MaxMoneyLimitInDay() const;
    int32_t MaxExpLimitInDay() const;
    int32_t MaxTrophiesInDay() const;
    List<QuvId> InvitableFromBattles() const;
    // By the number of friends in the match, the player included; 0 without a party.
    Decimal GetMoneyKoeff(int32_t friendsCount) const { return Koeff(friendsCount, State->MoneyLeft); }
    Decimal GetExpKoeff(int32_t friendsCount) const { return Koeff(friendsCount, State->ExpLeft); }
    Decimal GetTrophiesKoeff(int32_t friendsCount) const { return Koeff(friendsCount, State->TrophiesLeft); }

    void Update(); // a new day fills the pools
    void GiftClaimed();
    // Goes with it. The friends server offers a gift again until it finds it here.
    void NoteGift(int64_t id);
    bool WasGranted(int64_t gift) const;
    void SetInvitableFromBattle(List<uint32_t> ids);
    void RemoveInvitable(uint32_t id);

    void MakeDefaultState() override;

private:
    Decimal Koeff(int32_t friendsCount, int32_t pool) const;
    void FillPools();

    Service<VeridirozOzovodedAvizuz> _settingsModule;
};
