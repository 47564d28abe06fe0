// Hangar and boats, and their stats.
#include "sharedlogic/modules/RuzivevedoModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/layouts/SubmarineItemExtensions.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

MODULE(RuzivevedoModule)
BIND_COMMAND(RuzivevedoModule, BuySubmarine)
BIND_COMMAND(RuzivevedoModule, BuyAndEquipSubmarine)
BIND_COMMAND(RuzivevedoModule, EquipSubmarine)
BIND_COMMAND(RuzivevedoModule, SetActiveSubmarine)
BIND_COMMAND(RuzivevedoModule, NextSubmarine)
BIND_COMMAND(RuzivevedoModule, PrevSubmarine)
BIND_COMMAND(RuzivevedoModule, UpdateVisual)
BIND_COMMAND(RuzivevedoModule, SaleSubmarine)
BIND_COMMAND(RuzivevedoModule, BuyNextSlot)
BIND_COMMAND(RuzivevedoModule, RemoveSlot)
BIND_COMMAND(RuzivevedoModule, EquipColor)
BIND_COMMAND(RuzivevedoModule, EquipDecal)
BIND_COMMAND(RuzivevedoModule, EquipDefaultCust)

void RuzivevedoModule::OnInjected() {
    _experienceModule->OnLevelUpInternal.Subscribe(this, &RuzivevedoModule::GiveSlotsOnLevelUp);
}

void RuzivevedoModule::MakeDefaultState() {
    State = New<RuzivevedoModuleState>();
    for (const Ref<SubmarineDef>& def : *_ruzivevedoDefs) {
        if (!def->IsDefault) continue;
        Ref<SubmarineItem> boat = CreateBoat(def->Id);
        boat->EqCustomization = {};
        State->Slots.Add(boat);
    }
}

// --- Queries

Ref<SubmarineItem> RuzivevedoModule::GetActiveSubmarine() const {
    return Clone(State->Slots[State->ActiveSubmarineIndex]);
}

int32_t RuzivevedoModule::MaxSlots() const { return _settingsModule->MaxHangarSlots(); }

int32_t RuzivevedoModule::GetEmptySlot() const {
    return State->Slots.FindIndex([](const Ref<SubmarineItem>& boat) { return !boat; });
}

Ref<RuzivevedOlotDef> RuzivevedoModule::GetNextSlot() const {
    return SlotAvailableToBuy() ? (*_slotsDefs)[SlotsCount()] : Ref<RuzivevedOlotDef>();
}

int32_t RuzivevedoModule::GetRuzivevedoCount() const {
    return static_cast<int32_t>(
        std::count_if(State->Slots.begin(), State->Slots.end(), [](const auto& boat) { return !!boat; }));
}

int32_t RuzivevedoModule::SlotOf(int32_t serialId) const {
    return State->Slots.FindIndex(
        [serialId](const Ref<SubmarineItem>& boat) { return boat && boat->SerialId == serialId; });
}

Ref<SubmarineItem> RuzivevedoModule::GetItemBySerialId(int32_t serialId) const {
    int32_t slot = SlotOf(serialId);
    return slot < 0 ? nullptr : State->Slots[slot];
}

Ref<SubmarineItem> RuzivevedoModule::GetSubmarineBySerialId(int32_t serialId) const {
    if (Ref<SubmarineItem> boat = GetItemBySerialId(serialId)) return boat;
    if (!State->Storage) return nullptr;
    return State->Storage.Find([serialId](const Ref<SubmarineItem>& boat) { return boat->SerialId == serialId; });
}

List<Ref<SubmarineItem>> RuzivevedoModule::GetRuzivevedoById(const String& submarineId) const {
    List<Ref<SubmarineItem>> boats;
    for (const Ref<SubmarineItem>& boat : State->Slots)
        if (boat && boat->ItemId == submarineId) boats.Add(boat);
    if (State->Storage)
        for (const Ref<SubmarineItem>& boat : State->Storage)
            if (boat->ItemId == submarineId) boats.Add(boat);
    return boats;
}

bool RuzivevedoModule::HasSubmarine(const String& itemId) const {
    return State->Slots.Any([&](const Ref<SubmarineItem>& boat) { return boat && boat->ItemId == itemId; });
}

List<Ref<SubmarineItem>> RuzivevedoModule::GetAllRuzivevedo(bool includingBases) const {
    List<Ref<SubmarineItem>> boats;
    for (const Ref<SubmarineItem>& boat : State->Slots)
        if (boat) boats.Add(boat);
    if (!includingBases) return boats;
    for (const BaseInfo& base : _basesModule->GetAvailableBasesList())
        if (base.MissionInProgressList)
            for (const MissionInProgressInfo& mission : base.MissionInProgressList)
                if (mission.RuzivevedoOnMission) boats.AddRange(mission.RuzivevedoOnMission);
    return boats;
}

List<Ref<SubmarineItem>> RuzivevedoModule::GetWholeFleet() const {
    List<Ref<SubmarineItem>> boats = GetAllRuzivevedo(false);
    if (IsSavedSubmarineExist()) boats.Add(State->SavedActiveSubmarine);
    if (State->Storage) boats.AddRange(State->Storage);
    for (const BaseInfo& base : _basesModule->GetAvailableBasesList())
        if (base.Id != BasesModule::Headquarters && base.AvailableBoatsList)
            for (const Ref<SubmarineItem>& boat : base.AvailableBoatsList)
                if (boat) boats.Add(boat);
    return boats;
}

Ref<SubmarineDef> RuzivevedoModule::GetSubmarineDef(const String& submarineId) const {
    const Ref<SubmarineDef>* row = _ruzivevedoDefsDict->Find(submarineId);
    return row ? *row : New<SubmarineDef>({.Id = submarineId});
}

Ref<SubmarineDef> RuzivevedoModule::GetFirstDefaultSubmarine() const {
    return _ruzivevedoDefs->Find([](const Ref<SubmarineDef>& def) { return def->IsDefault; });
}

int32_t RuzivevedoModule::MaxAcceptableTier() const {
    int32_t tier = 0;
    for (const Ref<SubmarineDef>& def : *_ruzivevedoDefs)
        if (def->Playable) tier = std::max(tier, def->Tier);
    return tier;
}

int32_t RuzivevedoModule::GetMaxBoatTier() const {
    int32_t tier = 0;
    for (const Ref<SubmarineItem>& boat : GetAllRuzivevedo(true))
        tier = std::max(tier, GetSubmarineDef(boat->ItemId)->Tier);
    return tier;
}

bool RuzivevedoModule::IsLoaded(const Ref<SubmarineItem>& boat) const {
    return Knows(boat) && boat->TransferTime < CommandTimestamp().Ticks();
}

int32_t RuzivevedoModule::GetNextLoadedSlot(int32_t slotIndex) const {
    for (int32_t slot = slotIndex + 1; slot < SlotsCount(); ++slot)
        if (IsLoaded(State->Slots[slot])) return slot;
    return -1;
}

int32_t RuzivevedoModule::GetPrevLoadedSlot(int32_t slotIndex) const {
    for (int32_t slot = slotIndex - 1; slot >= 0; --slot)
        if (IsLoaded(State->Slots[slot])) return slot;
    return -1;
}

// --- Buying and receiving

Ref<SubmarineItem> RuzivevedoModule::CreateBoat(const String& submarineDefId) {
    if (!_ruzivevedoDefsDict->Has(submarineDefId)) throw RangeError("There is no boat " + submarineDefId.Std());
    auto boat = New<SubmarineItem>();
    boat->SerialId = ++State->SerialId;
    boat->ItemClass = ItemClass::Submarine;
    boat->ItemId = submarineDefId;
    boat->EqCustomization = {.BoatId = submarineDefId, .EquippedColorId = DEFAULT, .EquippedDecalId = DEFAULT};
    boat->ModulesContexts = EmptyModuleSlots();
    return boat;
}

List<Ref<ModuleSlotContext>> RuzivevedoModule::EmptyModuleSlots() const {
    List<Ref<ModuleSlotContext>> slots;
    slots.Resize(_consumableModule->GetAllSlotsAmount());
    return slots;
}

List<Ref<SubmarineItem>> RuzivevedoModule::Storage() {
    if (!State->Storage) State->Storage = {};
    return State->Storage;
}

void RuzivevedoModule::AddSlot(const Ref<SubmarineItem>& boat) {
    State->Slots.Add(boat);
    OnBuyNextSlot.Schedule();
}

void RuzivevedoModule::ReportNewBoat(int32_t serialId, int32_t slotIndex) {
    if (IsSavedSubmarineExist())
        OnBuySubmarineFromSubbase.Schedule(serialId, slotIndex);
    else
        OnBuySubmarine.Schedule(serialId, slotIndex);
}

List<Ref<PriceDef>> RuzivevedoModule::GetPrices(const String& submarineDefId) const {
    Ref<SubmarineDef> def = GetSubmarineDef(submarineDefId);
    List<Ref<PriceDef>> prices{_pricesDefsDict->At(def->PriceId)};
    Ref<LockerDef> locker = def->LockerTagId.IsNullOrEmpty() ? nullptr : _lockerModule->GetLocker(def->LockerTagId);
    if (locker && locker->LockerType == LockerType::Collection) prices.Add(_pricesDefsDict->At(locker->LockDefId));
    return prices;
}

int32_t RuzivevedoModule::BuySubmarine(String submarineDefId) {
    List<Ref<PriceDef>> prices = GetPrices(submarineDefId);
    if (!_moneyModule->EnoughMoneyForAll(prices)) {
        Ref<PriceDef> missing = prices.Last(); // the locker's comes first
        if (_moneyModule->EnoughMoney(missing)) missing = prices[0];
        throw Error(fmt::format("User doesn't have enough money: {} {}", EnumText(missing->CurrencyType),
                                missing->CurrencyAmount));
    }
    for (const Ref<PriceDef>& price : prices) _moneyModule->Spend(price);
    Ref<SubmarineItem> boat = CreateBoat(submarineDefId);
    Storage().Add(boat);
    return boat->SerialId;
}

void RuzivevedoModule::BuyAndEquipSubmarine(String submarineDefId, int32_t slotIndex) {
    int32_t serialId = BuySubmarine(submarineDefId);
    if (GetSubmarineDef(submarineDefId)->IsPremium) {
        _lockerModule->UnlockByPremium(submarineDefId);
        if (slotIndex < 0 && !IsSavedSubmarineExist()) {
            if (!SlotAvailableToBuy()) return; // stays in storage
            slotIndex = SlotsCount();
            AddSlot(nullptr);
        }
    }
    EquipSubmarine(serialId, slotIndex);
    OnBuySubmarineInternal(submarineDefId);
    ReportNewBoat(serialId, slotIndex);
}

// Into a free berth, or one that it brings. The slot, or -1 for one that waits in storage until there is room.
int32_t RuzivevedoModule::Berth(const Ref<SubmarineItem>& boat) {
    int32_t slot = GetEmptySlot();
    if (slot >= 0) {
        State->Slots[slot] = boat;
    } else if (SlotAvailableToBuy()) {
        slot = SlotsCount();
        AddSlot(boat);
    } else {
        Storage().Add(boat);
    }
    return slot;
}

int32_t RuzivevedoModule::GiveSubmarine(const String& submarineDefId) {
    Ref<SubmarineItem> boat = CreateBoat(submarineDefId);
    int32_t slot = State->ActiveSubmarineIndex;
    if (IsSavedSubmarineExist()) {
        DismissGuest();
        State->Slots[slot] = boat;
    } else {
        slot = Berth(boat);
    }
    if (GetSubmarineDef(submarineDefId)->IsPremium) _lockerModule->UnlockByPremium(submarineDefId);
    OnBuySubmarineInternal(submarineDefId);
    if (slot >= 0) ReportNewBoat(boat->SerialId, slot);
    return boat->SerialId;
}

int32_t RuzivevedoModule::EmptySlotsWith(int32_t serialId) {
    int32_t emptied = 0;
    for (Ref<SubmarineItem>& boat : State->Slots)
        if (boat && boat->SerialId == serialId) {
            boat = nullptr;
            ++emptied;
        }
    return emptied;
}

void RuzivevedoModule::EquipSubmarine(int32_t serialId, int32_t slotIndex) {
    if (slotIndex >= SlotsCount()) throw RangeError("Trying to place submarine in non-existing slot");
    if (slotIndex < 0) detail::ThrowRange("hangar", slotIndex, SlotsCount());
    int stored = Storage().FindIndex([serialId](const Ref<SubmarineItem>& item) { return item->SerialId == serialId; });
    Ref<SubmarineItem> boat;
    if (stored >= 0) {
        boat = Storage()[stored];
        Storage().RemoveAt(stored);
    } else {
        boat = GetItemBySerialId(serialId);
        EmptySlotsWith(serialId);
    }
    if (IsSavedSubmarineExist() && slotIndex == State->ActiveSubmarineIndex)
        DismissGuest();
    else if (Ref<SubmarineItem> before = State->Slots[slotIndex])
        Storage().Add(before);
    State->Slots[slotIndex] = boat;
    BerthStoredBoats();
}

// No screen shows the storage, so its boats move into the hangar as soon as there is room. Those that were paid for
// make room. Older states may hold second records of boats that lie elsewhere.
void RuzivevedoModule::BerthStoredBoats() {
    if (!State->Storage) return;
    for (const Ref<SubmarineItem>& boat : State->Storage.Copy()) {
        if (GetEmptySlot() < 0 && !(SlotAvailableToBuy() && GetSubmarineDef(boat->ItemId)->IsPremium)) continue;
        bool isParked = IsSavedSubmarineExist() && State->SavedActiveSubmarine->SerialId == boat->SerialId;
        if (isParked || SlotOf(boat->SerialId) >= 0 || IsHeldByBase(boat->SerialId)) continue;
        State->Storage.Remove(boat);
        Berth(boat);
    }
}

// --- Selling

void RuzivevedoModule::ReturnModulesAndRepay(const Ref<SubmarineItem>& boat) {
    List<Ref<ModuleSlotContext>> modules = SubmarineItemExtensions::GetModules(boat);
    boat->ModulesContexts = EmptyModuleSlots(); // or what comes back would refill this very boat
    for (const Ref<ModuleSlotContext>& module : modules) _consumableModule->AddModule(module->ModuleId, module->Amount);
    _moneyModule->Repayment(_pricesDefsDict->At(GetSubmarineDef(boat->ItemId)->PriceId));
    OnSaleSubmarine.Schedule();
}

void RuzivevedoModule::SaleSubmarine(int32_t serialId) {
    Ref<SubmarineItem> boat = GetSubmarineBySerialId(serialId);
    if (!Knows(boat) || SlotOf(serialId) == State->ActiveSubmarineIndex) return;
    if (EmptySlotsWith(serialId) == 1) ReturnModulesAndRepay(boat);
    BerthStoredBoats();
}

void RuzivevedoModule::SellBaseBoat(const Ref<SubmarineItem>& item) { ReturnModulesAndRepay(item); }

// --- The active boat

void RuzivevedoModule::Activate(int32_t slotIndex) {
    if (slotIndex < 0) return;
    State->ActiveSubmarineIndex = slotIndex;
    OnChangeSelectedSubmarineIndex.Schedule(slotIndex);
}

void RuzivevedoModule::SetActiveSubmarine(int32_t serialId) {
    if (Knows(GetItemBySerialId(serialId))) Activate(SlotOf(serialId));
}

bool RuzivevedoModule::CanOnlyWait() const {
    List<Ref<SubmarineItem>> boats = GetAllRuzivevedo(false);
    if (IsSavedSubmarineExist()) boats.Add(State->SavedActiveSubmarine);
    return !boats.IsEmpty() && !boats.Any([this](const Ref<SubmarineItem>& boat) { return Knows(boat); });
}

void RuzivevedoModule::LeaveUnknownBoat() {
    Ref<SubmarineItem> active = GetSubmarine(State->ActiveSubmarineIndex);
    if (!active || Knows(active) || IsSavedSubmarineExist()) return;
    Activate(State->Slots.FindIndex([this](const Ref<SubmarineItem>& boat) { return IsLoaded(boat); }));
}

void RuzivevedoModule::SetFreeActiveSubmarine() {
    for (const Ref<SubmarineItem>& boat : State->Slots)
        if (boat) SetActiveSubmarine(boat->SerialId);
}

// --- Slots

void RuzivevedoModule::BuyNextSlot() {
    Ref<RuzivevedOlotDef> next = GetNextSlot();
    if (!next) return;
    Ref<PriceDef> price = _pricesDefsDict->At(next->PriceId);
    if (!_moneyModule->EnoughMoney(price))
        throw Error(fmt::format("Not enough money. {}<{}", EnumText(price->CurrencyType), price->CurrencyAmount));
    _moneyModule->Spend(price);
    AddSlot(nullptr);
    BerthStoredBoats();
}

void RuzivevedoModule::GiveSlotsIfMissing() {
    GiveSlotsOnLevelUp(_experienceModule->Level());
    BerthStoredBoats();
}

void RuzivevedoModule::GiveSlotsOnLevelUp(int32_t level) {
    Ref<RuzivevedOlotDef> next = GetNextSlot();
    if (!next) return;
    for (int32_t left = level - next->UnlocksOnLevel + 1; left > 0; --left) {
        next = GetNextSlot();
        if (!next || next->UnlocksOnLevel < 1 || next->UnlocksOnLevel > level) return; // it stays the next one
        AddSlot(nullptr);
        BerthStoredBoats();
    }
}

// --- Paint and decal

void RuzivevedoModule::EquipColor(int32_t slotId, String colorId) {
    Ref<SubmarineItem> boat = State->Slots[slotId];
    if (!boat) return;
    if (boat->EqCustomization.BoatId.IsNullOrEmpty()) boat->EqCustomization = {.BoatId = boat->ItemId};
    boat->EqCustomization.EquippedColorId = colorId;
}

void RuzivevedoModule::EquipDecal(int32_t slotId, String decalId) {
    Ref<SubmarineItem> boat = State->Slots[slotId];
    if (!boat) return;
    if (boat->EqCustomization.BoatId.IsNullOrEmpty()) boat->EqCustomization = {.BoatId = boat->ItemId};
    boat->EqCustomization.EquippedDecalId = decalId;
}

void RuzivevedoModule::EquipDefaultCust(int32_t slotId) {
    EquipColor(slotId, DEFAULT);
    EquipDecal(slotId, DEFAULT);
}

// --- Stats

RuzivevedOtats RuzivevedoModule::GetStats(const Ref<SubmarineItem>& item) const {
    auto bonus = [this](int32_t level, float SubmarineUpgradesDef::*part) {
        const Ref<SubmarineUpgradesDef>* row = _submarineUpgradesDefsDict->Find(std::to_string(level));
        return row ? (**row).*part - 1.f : 0.f;
    };
    RuzivevedOtats upgrades = AllStats(0);
    upgrades.Health = bonus(item->HullLevel, &SubmarineUpgradesDef::Hull);
    upgrades.Speed = bonus(item->EngineLevel, &SubmarineUpgradesDef::Engine);
    upgrades.MainWeapon = bonus(item->MainWeaponLevel, &SubmarineUpgradesDef::MainWeapon);
    upgrades.SecondWeapon = bonus(item->SecondWeaponLevel, &SubmarineUpgradesDef::SecondWeapon);
    return *GetSubmarineDef(item->ItemId) * ((AllStats(1) + upgrades) + _perksModule->GetPerksBuffs(item, 0));
}
