// The fleet module: the boats that a player owns, in hangar slots and in storage, which of them is active, how tired
// they are, and their way to and from the bases of the map. While a boat of a base stands in the active slot, the
// hangar boat that belongs there is parked.
//
// The source is in three files: hangar and boats, fatigue with bonuses, and transfers with repairs of the state.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/layouts/RewardRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "sharedlogic/tables/FleetDefs.h"

class BasesModule;
class ConsumableModule;
class ExperienceModule;
class LockerModule;
class MoneyModule;
class PerksModule;
class SubmarineChestModule;
class VeridirozOzovodedAvizuz;

class RuzivevedoModule : public SharedLogicModule<RuzivevedoModuleState>, public IDependent {
public:
    static constexpr const char* DEFAULT = "default"; // the plain paint and the empty decal

    ScheduledAction<int32_t> OnChangeSelectedSubmarineIndex;
    ScheduledAction<> OnBuyNextSlot;
    ScheduledAction<> OnSaleSubmarine;
    ScheduledAction<int32_t, int32_t> OnBuySubmarine;            // serial id, slot
    ScheduledAction<int32_t, int32_t> OnBuySubmarineFromSubbase; // the same while a hangar boat is parked
    ScheduledAction<Ref<ChestsRewardDef>, int32_t> OnSubmarineDailyBonus;
    ScheduledAction<int32_t> OnResetFatigue;
    ScheduledAction<int32_t> OnTransferSubmarine;
    Event<String> OnBuySubmarineInternal; // inside the command, with the boat's id

    // --- Hangar and boats
    Ref<SubmarineItem> GetActiveSubmarine() const; // a copy
    Ref<SubmarineItem> GetSubmarine(int32_t slotIndex) const { return State->Slots[slotIndex]; }
    int32_t ActiveSubmarineIndex() const { return State->ActiveSubmarineIndex; }
    int32_t SlotsCount() const { return State->Slots.Count(); }
    int32_t MaxSlots() const;
    bool SlotIsEmpty(int32_t slotIndex) const { return !State->Slots[slotIndex]; }
    int32_t GetEmptySlot() const;
    bool SlotAvailableToBuy() const { return SlotsCount() < _slotsDefs->Count(); }
    Ref<RuzivevedOlotDef> GetNextSlot() const;
    int32_t GetRuzivevedoCount() const;
    // Of a boat that these tables lack a plain row: it may be looked at and waits for newer ones, but neither sails nor
    // is sold.
    Ref<SubmarineDef> GetSubmarineDef(const String& submarineId) const;
    bool Knows(const Ref<SubmarineItem>& boat) const { return boat && _ruzivevedoDefsDict->Has(boat->ItemId); }
    int32_t SubmarineLevel(const Ref<SubmarineItem>& item) const {
        return item->HullLevel + item->EngineLevel + item->MainWeaponLevel + item->SecondWeaponLevel + 1;
    }
    Ref<SubmarineItem> GetItemBySerialId(int32_t serialId) const;      // in a slot
    Ref<SubmarineItem> GetSubmarineBySerialId(int32_t serialId) const; // in a slot or in storage
    int32_t GetRuzivevedOlot(const Ref<SubmarineItem>& submarine) const { return SlotOf(submarine->SerialId); }
    List<Ref<SubmarineItem>> GetRuzivevedoById(const String& submarineId) const;
    bool HasSubmarine(const String& itemId) const; // in a slot
    List<Ref<SubmarineItem>> GetAllRuzivevedo(bool includingBases) const;
    // Wherever they are: also parked, in storage and at bases. A boat of a base that stands in the hangar comes twice,
    // first as it is now.
    List<Ref<SubmarineItem>> GetWholeFleet() const;
    Ref<SubmarineDef> GetFirstDefaultSubmarine() const;
    int32_t MaxAcceptableTier() const;
    int32_t GetMaxBoatTier() const;
    int32_t GetNextLoadedSlot(int32_t slotIndex) const;
    int32_t GetPrevLoadedSlot(int32_t slotIndex) const;
    bool IsSavedSubmarineExist() const { return !!State->SavedActiveSubmarine; }
    // What BuySubmarine takes: the boat's price and that of its collection locker. Screens test their sum first.
    List<Ref<PriceDef>> GetPrices(const String& submarineDefId) const;

    int32_t BuySubmarine(String submarineDefId);
    void BuyAndEquipSubmarine(String submarineDefId, int32_t slotIndex);
    int32_t GiveSubmarine(const String& submarineDefId); // a boat as a reward
    void EquipSubmarine(int32_t serialId, int32_t slotIndex);
    void SaleSubmarine(int32_t serialId);
    void SellBaseBoat(const Ref<SubmarineItem>& item);
    void SetActiveSubmarine(int32_t serialId);
    void NextSubmarine() { Activate(GetNextLoadedSlot(State->ActiveSubmarineIndex)); }
    void PrevSubmarine() { Activate(GetPrevLoadedSlot(State->ActiveSubmarineIndex)); }
    void UpdateVisual() { OnChangeSelectedSubmarineIndex.Schedule(State->ActiveSubmarineIndex); }
    void SetFreeActiveSubmarine();
    void BuyNextSlot();
    void GiveSlotsIfMissing();
    void RemoveSlot(int32_t slot) { State->Slots[slot] = nullptr; }
    void EquipColor(int32_t slotId, String colorId);
    void EquipDecal(int32_t slotId, String decalId);
    void EquipDefaultCust(int32_t slotId);

    // --- Stats: those of the boat's row, raised by upgrades and perks, whose bonuses add up
    RuzivevedOtats GetStats(const Ref<SubmarineItem>& item) const;

    // --- Fatigue, repair and bonuses
    int32_t GetMaxFatigue(const String& submarineId) const;
    int32_t FatigueWithin(int32_t level, const String& submarineId) const;
    Ref<RuzivevedoFatigueDef> GetFatigueDef(const String& submarineId, int32_t fatigueLvl) const;
    List<Ref<RuzivevedoFatigueDef>> GetFatigueDefs(const Ref<SubmarineItem>& item) const; // of the levels reached
    // Seconds; negative when recovery is due but not applied yet.
    int32_t GetFullRepairTime(int32_t slotIndex) const { return GetFullRepairTime(GetSubmarine(slotIndex)); }
    int32_t GetFullRepairTime(const Ref<SubmarineItem>& item) const;
    int32_t GetLevelRepairTime(const Ref<SubmarineItem>& item) const;
    DateTime GetLastAdsDate() const { return DateTime(State->AdsFatigueTimestamp); }
    TimeSpan GetAdsCooldown(DateTime now) const;
    float GetRewardCoeff(int32_t slotIndex) const { return GetRewardCoeff(GetSubmarine(slotIndex)); }
    float GetRewardCoeff(const Ref<SubmarineItem>& item) const;
    Ref<RuzivevedoFatigueDef> GetFatigueCoeffs(int32_t slot) const;
    bool HasSubmarineDailyBonus(int32_t serialId) const;
    bool HasSubmarineDailyBonus(const Ref<SubmarineItem>& item) const;
    Ref<PriceDef> GetPaidRespawnPriceDef() const { return _pricesDefsDict->At("paid_respawn"); }
    bool GetCanAffordPaidRespawn() const;

    void RecalcFatigue(int32_t slotIndex);
    void AddFatigue();
    void ResetFatigue(int32_t slotIndex, bool isFree);
    void SetAdsTimeStamp() { State->AdsFatigueTimestamp = CommandTimestamp().Ticks(); }
    Ref<ChestsRewardDef> ClaimSubmarineDailyBonus(int32_t serialId);
    bool BuyPaidRespawn();

    // --- Transfers, boats of bases, repairs of the state
    int32_t GetClosestTransferSerial(const String& baseId, int64_t currentTime) const;
    int32_t GetNotTransferingSubsCount() const;
    Ref<SubmarineItem> GetFirstNotEmptySub(int32_t currentBoatId) const;

    void TransferSubmarineFromHQ(int32_t serialId);
    void TransferSubmarineToHQ(Ref<SubmarineItem> subItem);
    void ForceTransfer(int32_t serialId);
    void ChooseSubBaseBoat(const Ref<SubmarineItem>& subBaseBoat);
    void SaveActiveBoat();
    void LoadSavedSubmarine();
    void CleanDuplicateStorageBoats();
    bool CanOnlyWait() const; // for tables that have one of the player's boats
    void LeaveUnknownBoat();  // for one that can sail
    void MigrateV2(const List<Ref<SubmarineItem>>& submarines);

    void OnInjected() override;
    void MakeDefaultState() override;
    int MakeDefaultStatePriority() const override { return 200; }

private:
    Ref<SubmarineItem> CreateBoat(const String& submarineDefId);
    List<Ref<ModuleSlotContext>> EmptyModuleSlots() const;
    List<Ref<SubmarineItem>> Storage(); // made when it is missing
    int32_t SlotOf(int32_t serialId) const;
    bool IsLoaded(const Ref<SubmarineItem>& boat) const; // can sail, and is not on its way
    int32_t EmptySlotsWith(int32_t serialId);
    void AddSlot(const Ref<SubmarineItem>& boat);
    int32_t Berth(const Ref<SubmarineItem>& boat);
    void BerthStoredBoats();
    void Activate(int32_t slotIndex);
    void ReportNewBoat(int32_t serialId, int32_t slotIndex);
    void GiveSlotsOnLevelUp(int32_t level);
    void ReturnModulesAndRepay(const Ref<SubmarineItem>& boat);
    int32_t SecondsLeft(const Ref<SubmarineItem>& item, int64_t fullSeconds) const;
    bool IsHeldByBase(int32_t serialId) const;
    void DismissGuest();

    Service<List<Ref<SubmarineDef>>> _ruzivevedoDefs;
    Service<Map<String, Ref<SubmarineDef>>> _ruzivevedoDefsDict;
    Service<Map<String, Ref<PriceDef>>> _pricesDefsDict;
    Service<Map<String, Ref<SubmarineUpgradesDef>>> _submarineUpgradesDefsDict;
    Service<List<Ref<RuzivevedOlotDef>>> _slotsDefs;
    Service<List<Ref<RuzivevedoFatigueDef>>> _ruzivevedoFatigueDefs;
    Service<ConsumableModule> _consumableModule;
    Service<MoneyModule> _moneyModule;
    Service<VeridirozOzovodedAvizuz> _settingsModule;
    Service<LockerModule> _lockerModule;
    Service<PerksModule> _perksModule;
    Service<SubmarineChestModule> _chestModule;
    Service<ExperienceModule> _experienceModule;
    Service<BasesModule> _basesModule;
};
