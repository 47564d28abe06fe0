// The bases themselves: set-up, purchase, upgrade and look-ups.
#include "sharedlogic/modules/BasesModule.h"

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

MODULE(BasesModule)
BIND_COMMAND(BasesModule, Init)
BIND_COMMAND(BasesModule, CheckRewardsForNull)
BIND_COMMAND(BasesModule, RefreshHQState)
BIND_COMMAND(BasesModule, BuyNewBase)
BIND_COMMAND(BasesModule, UpgradeBase)
BIND_COMMAND(BasesModule, ResetState)
BIND_COMMAND(BasesModule, CleanBoughtBases)
BIND_COMMAND(BasesModule, AddTestMaterial)
BIND_COMMAND(BasesModule, GetCurrentTimestamp)

const List<BaseInfo>& BasesModule::Bases() const {
    // Stands in for a null list, so that callers can loop and count without a test. It is shared
    // by all calls, so nothing may be added through Bases(); code that adds a base works on the
    // state's own list.
    static const List<BaseInfo> none;
    return State->AvailableBasesInfoList ? State->AvailableBasesInfoList : none;
}

// The pointer leads into the stored list, so writing through it changes the state. It must not be
// kept across an addition to the list, which may move the elements. Null means that there is no
// such base.
BaseInfo* BasesModule::FindBase(const String& baseId) const {
    for (BaseInfo& base : Bases())
        if (base.Id == baseId) return &base;
    return nullptr;
}

// An unknown id gives a default BaseInfo and no error, so callers have to look at the result to
// tell.
BaseInfo BasesModule::FindBaseInfoById(const String& baseId) const {
    const BaseInfo* base = FindBase(baseId);
    return base ? *base : BaseInfo();
}

// Replaces the whole stored record that has the same Id. An unknown Id changes nothing and gives
// false; a base is never added here.
bool BasesModule::UpdateBaseInfo(const BaseInfo& baseInfo) {
    BaseInfo* base = FindBase(baseInfo.Id);
    if (base) *base = baseInfo;
    return base;
}

List<MissionInfo> BasesModule::GetActiveMissionList(const String& baseId) const {
    const BaseInfo* base = FindBase(baseId);
    // A clone, so the caller may alter it without touching the state. An unknown base and a
    // missing list both give an empty list.
    return base && base->ActiveMissionInfos ? Clone(base->ActiveMissionInfos) : List<MissionInfo>();
}

int32_t BasesModule::GetMaterialsAmount() const { return _moneyModule->GetAmount(MoneyType::MoneyTypeMaterials); }

Ref<ChestsRewardDef> BasesModule::GetDefaultReward() const {
    // A new object for each call, so missions that receive the default do not share one reward.
    return New<ChestsRewardDef>({.Id = "soft_com_1",
                                 .Description = "",
                                 .ItemType = "soft_currency",
                                 .Amount = 100,
                                 .ItemId = "MoneyTypeIngame",
                                 .Tag = "soft_com_1",
                                 .RewardSource = "Chest"});
}

int32_t BasesModule::SlotsAtLevel(int32_t level) const {
    // Level 3 reads the setting "BaseLevel3Slots". A level without a setting has 0 slots, so
    // IsThereAnyEmptySlot says no for it.
    return _settings->GetValue(fmt::format("BaseLevel{}Slots", level), 0);
}

bool BasesModule::IsThereAnyEmptySlot(const String& baseId) const {
    // The headquarters' boats belong to another module, and the lists in its BaseInfo are copies
    // made by RefreshHQState, so the owner is asked. Its answer of -1 means that no slot is free.
    if (baseId == Headquarters) return _ruzivevedoModule->GetEmptySlot() != -1;
    const BaseInfo* base = FindBase(baseId);
    return base && base->AvailableBoatsList && base->AvailableBoatsList.Count() < SlotsAtLevel(base->Level);
}

bool BasesModule::CheckFreeSlots(const String& baseId) const {
    const BaseInfo* base = FindBase(baseId);
    // The limit here follows from the level alone and not from the settings: a base of level 1 has
    // room while it holds fewer than 3 boats.
    return base && base->AvailableBoatsList && base->AvailableBoatsList.Count() < base->Level + 2;
}

BaseInfo BasesModule::NewBase(const String& id) {
    // The lists start out empty and not null, apart from BaseSlotsSubItems, which starts with two
    // empty slots.
    return {.Id = id,
            .Level = 1,
            .ActiveMissionInfos = {},
            .MissionDailyPool = {},
            .MissionInProgressList = {},
            .MissionMarkIds = {},
            .AvailableBoatsList = {},
            .BaseSlotsSubItems = {nullptr, nullptr},
            .TransferedNotClaimedSubs = {}};
}

// Adding no materials makes their entry in the purse.
void BasesModule::Init() {
    _moneyModule->Add(MoneyType::MoneyTypeMaterials, 0, "BasesInit", "InitMaterialsCurr");
    // A new player gets the headquarters alone. It is freshly made, so the repairs below are not
    // needed.
    if (!State->AvailableBasesInfoList) {
        State->AvailableBasesInfoList = {NewBase(Headquarters)};
        return;
    }
    // Repairs a loaded state. Null boats have to go because the slot checks compare the length of
    // this list with the limit, so each null would take up a place.
    for (BaseInfo& base : Bases()) {
        if (base.AvailableBoatsList)
            base.AvailableBoatsList.RemoveAll([](const Ref<SubmarineItem>& boat) { return !boat; });
        if (!base.TransferedNotClaimedSubs) base.TransferedNotClaimedSubs = {};
    }
    CheckRewardsForNull();
}

// Walks over the stored times of the bases, their missions and their boats, and hands each to
// Calendar::Settle with the span that belongs to it. One value of now serves them all, so they are
// judged against the same moment.
void BasesModule::SettleTimes() {
    DateTime now = CommandTimestamp();
    Calendar::Settle(State->RerollTimestamp, RerollPause, now);
    // Boats that have already arrived are left alone. For the others the span is the travel time
    // from their previous base to here, so each list must come with the id of the base that holds
    // it.
    auto settle = [&](const List<Ref<SubmarineItem>>& boats, const String& here) {
        if (!boats) return;
        for (const Ref<SubmarineItem>& boat : boats)
            if (boat && boat->TransferTime > now.Ticks())
                Calendar::Settle(boat->TransferTime, TimeSpan(0, TransferMinutes(boat->PreviousBaseId, here), 0), now);
    };
    // These boats are kept by the other module, so they are settled there and not through the
    // copies in the headquarters' BaseInfo.
    settle(_ruzivevedoModule->GetAllRuzivevedo(false), Headquarters);
    for (BaseInfo& base : Bases()) {
        Calendar::Settle(base.NextMissionTimestamp, LongestMissionPause, now);
        // The duration counts hours: 8 becomes a span of 8:00:00.
        if (base.MissionInProgressList)
            for (MissionInProgressInfo& mission : base.MissionInProgressList)
                Calendar::Settle(mission.FinishTimestamp, TimeSpan(mission.Duration, 0, 0), now);
        settle(base.AvailableBoatsList, base.Id);
        settle(base.BaseSlotsSubItems, base.Id);
        settle(base.TransferedNotClaimedSubs, base.Id);
    }
}

void BasesModule::CheckRewardsForNull() {
    // The braces copy the two list handles, not the missions, so a reward set through the copies
    // reaches the state. Rewards that are already there stay, and running this again changes
    // nothing.
    for (const BaseInfo& base : Bases())
        for (const List<MissionInfo>& missions : {base.ActiveMissionInfos, base.MissionDailyPool})
            if (missions)
                for (MissionInfo& mission : missions)
                    if (!mission.BonusReward) mission.BonusReward = GetDefaultReward();
}

void BasesModule::RefreshHQState() {
    BaseInfo* base = FindBase(Headquarters);
    // Before Init there may be no headquarters, and then there is nothing to refresh.
    if (!base) return;
    List<Ref<SubmarineItem>> boats = _ruzivevedoModule->GetAllRuzivevedo(false);
    // Cloned twice, so that the two lists share boats neither with each other nor with the module
    // that owns them.
    base->AvailableBoatsList = Clone(boats);
    base->BaseSlotsSubItems = Clone(boats);
}

bool BasesModule::CanPay(const Ref<PriceDef>& first, const Ref<PriceDef>& second) const {
    // Both prices go into one call. Two separate checks could each pass on money that covers just
    // one of them.
    return _moneyModule->EnoughMoneyForAll({first, second});
}

BasesModule::Price BasesModule::PriceNamed(const String& soft, const String& materials) const {
    // A name without a row in the tables gives null, which IsAsked refuses. So the tables also set
    // how many bases can be built and how far they can be upgraded.
    return {_pricesDefsDict->GetOr(soft, nullptr), _pricesDefsDict->GetOr(materials, nullptr)};
}

BasesModule::Price BasesModule::PriceOfNextBase() const {
    // With the headquarters alone the count is 1, so the first purchase looks up Base1BuildSoft
    // and Base1BuildMats.
    int32_t number = Bases().Count(); // with the headquarters, which cost nothing
    return PriceNamed(Format("Base{}BuildSoft", number), Format("Base{}BuildMats", number));
}

BasesModule::Price BasesModule::PriceOfUpgrade(int32_t toLevel) const {
    // The price goes by how many bases were bought, not by which one is upgraded. With the
    // headquarters and two more, going to level 3 looks up Base2UpgradeSoftLvl3 and
    // Base2UpgradeMaterialLvl3.
    int32_t bought = Bases().Count() - 1;
    return PriceNamed(Format("Base{}UpgradeSoftLvl{}", bought, toLevel),
                      Format("Base{}UpgradeMaterialLvl{}", bought, toLevel));
}

// Commands name their prices, and a changed client might name cheaper ones. Who builds the free base may name one
// twice.
static bool IsAsked(const BasesModule::Price& price, const PriceDef& first, const PriceDef& second) {
    // The order matters: the soft price first, the materials second. The exception is a first
    // price of 0 named twice, which then stands for the materials price as well.
    return price.soft && price.materials && first.Id == price.soft->Id &&
           (second.Id == price.materials->Id || (second.Id == first.Id && first.CurrencyAmount == 0));
}

void BasesModule::BuyNewBase(String newBaseId, String priceDef1Id, String priceDef2Id) {
    Ref<PriceDef> first = GetPriceDefById(priceDef1Id), second = GetPriceDefById(priceDef2Id);
    // All checks come before the first change, so a refused purchase leaves bases and purse as
    // they were. It is refused without an error. The price is worked out while the new base is not
    // yet counted.
    if (FindBase(newBaseId) || !IsAsked(PriceOfNextBase(), *first, *second) || !CanPay(first, second)) return;
    // The list itself has to be created in the state here, because Bases() would give the shared
    // empty one.
    if (!State->AvailableBasesInfoList) State->AvailableBasesInfoList = {};
    State->AvailableBasesInfoList.Add(NewBase(newBaseId));
    // A price named twice is spent twice, which costs nothing, since IsAsked lets that pass only
    // for an amount of 0.
    for (const Ref<PriceDef>& price : {first, second})
        _moneyModule->Spend(price->CurrencyType, price->CurrencyAmount, "BuyBase", newBaseId);
}

void BasesModule::UpgradeBase(String baseId, String priceDef1Id, String priceDef2Id) {
    Ref<PriceDef> first = GetPriceDefById(priceDef1Id), second = GetPriceDefById(priceDef2Id);
    BaseInfo* base = FindBase(baseId);
    // An unknown base is an error, unlike a wrong price or too little money, which just end the
    // command.
    if (!base) throw RangeError(fmt::format("No base {}", baseId));
    // The price is that of the level to come, so it has to be checked before the level is raised.
    if (!IsAsked(PriceOfUpgrade(base->Level + 1), *first, *second) || !CanPay(first, second)) return;
    ++base->Level;
    // Comes after the new level is set, since the number of slots goes by the level.
    FillSlots(*base);
    for (const Ref<PriceDef>& price : {first, second})
        _moneyModule->Spend(price->CurrencyType, price->CurrencyAmount, "UpgradeBase", baseId);
}

void BasesModule::AddTestMaterial(int32_t matCount) {
    _moneyModule->Add(MoneyType::MoneyTypeMaterials, matCount, "Test", "Test");
}
