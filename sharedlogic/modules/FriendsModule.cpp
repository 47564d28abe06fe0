/*
 * Keeps three daily pools for money, experience and trophies, and turns the size of a party into a
 * reward factor that depends on what is left in the pool. Update refills the pools on a new day
 * and GiftClaimed enlarges them in between. Two bounded lists, of granted gifts and of players met
 * in battle, drop their oldest entries first.
 */
#include "sharedlogic/modules/FriendsModule.h"

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

MODULE(FriendsModule)
BIND_COMMAND(FriendsModule, Update)
BIND_COMMAND(FriendsModule, GiftClaimed)
BIND_COMMAND(FriendsModule, NoteGift)
BIND_COMMAND(FriendsModule, SetInvitableFromBattle)
BIND_COMMAND(FriendsModule, RemoveInvitable)

int32_t FriendsModule::MaxMoneyLimitInDay() const { return _settingsModule->MoneyFriendsLimitInDay(); }
int32_t FriendsModule::MaxExpLimitInDay() const { return _settingsModule->ExpFriendsLimitInDay(); }
int32_t FriendsModule::MaxTrophiesInDay() const { return _settingsModule->TrophiesFriendsLimitInDay(); }

void FriendsModule::MakeDefaultState() {
    State = New<FriendsState>();
    FillPools();
}

// Sets the pools instead of adding to them, so leftovers and gift increases end with the day.
void FriendsModule::FillPools() {
    State->MoneyLeft = MaxMoneyLimitInDay();
    State->ExpLeft = MaxExpLimitInDay();
    State->TrophiesLeft = MaxTrophiesInDay();
    State->LastReset = CommandTimestamp().Ticks();
}

List<QuvId> FriendsModule::InvitableFromBattles() const {
    List<QuvId> ids;
    if (State->InvitableFromBattle)
        for (uint32_t id : State->InvitableFromBattle) ids.Add(QuvId(id));
    return ids;
}

// With a bonus of 0.1 for each friend, a party of 3 gets 1 + 0.1 * 2 = 1.2. An empty pool cuts a
// party to 0.1, but a player without one keeps 1.
Decimal FriendsModule::Koeff(int32_t friendsCount, int32_t pool) const {
    if (friendsCount == 0) return Decimal(1);
    if (pool < 1) return Decimal::Parse("0.1");
    return Decimal(1) + Decimal(_settingsModule->PerFriendRewardBonus()) * Decimal(friendsCount - 1);
}

void FriendsModule::Update() {
    if (Calendar::Day(State->LastReset) != Calendar::Day(CommandTimestamp())) FillPools();
}

// May lift a pool above its daily limit. On a new day Update has to come first, or its refill
// would wipe out this increase.
void FriendsModule::GiftClaimed() {
    State->MoneyLeft += _settingsModule->MoneyFriendsIncreasePerGift();
    State->ExpLeft += _settingsModule->ExpFriendsIncreasePerGift();
    State->TrophiesLeft += _settingsModule->TrophiesFriendsIncreasePerGift();
}

void FriendsModule::NoteGift(int64_t id) {
    constexpr int MostKept = 100; // thirty friends have three gifts each under way
    if (!State->GrantedGifts) State->GrantedGifts = {};
    State->GrantedGifts.Add(id);
    // One id comes in with each call, so dropping one is enough to hold the bound.
    if (State->GrantedGifts.Count() > MostKept) State->GrantedGifts.RemoveAt(0);
}

bool FriendsModule::WasGranted(int64_t gift) const { return State->GrantedGifts && State->GrantedGifts.Contains(gift); }

void FriendsModule::SetInvitableFromBattle(List<uint32_t> ids) {
    if (!State->InvitableFromBattle) State->InvitableFromBattle = {};
    for (uint32_t id : ids)
        if (!State->InvitableFromBattle.Contains(id)) State->InvitableFromBattle.Add(id);
    // Several ids may arrive at once, hence a loop: with room for 20, 18 held and 5 new, the 3
    // oldest go. A player met again keeps the old place.
    while (State->InvitableFromBattle.Count() > _settingsModule->InvitableFromBattleListSize())
        State->InvitableFromBattle.RemoveAt(0);
}

void FriendsModule::RemoveInvitable(uint32_t id) {
    if (!State->InvitableFromBattle) State->InvitableFromBattle = {};
    State->InvitableFromBattle.RemoveAll([id](uint32_t other) { return other == id; });
}
