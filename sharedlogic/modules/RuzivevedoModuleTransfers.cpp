// Boats on their way to and from the bases, boats of bases in the active slot, and repairs of stored states.
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

BIND_COMMAND(RuzivevedoModule, TransferSubmarineFromHQ)
BIND_COMMAND(RuzivevedoModule, TransferSubmarineToHQ)
BIND_COMMAND(RuzivevedoModule, ForceTransfer)
BIND_COMMAND(RuzivevedoModule, SaveActiveBoat)
BIND_COMMAND(RuzivevedoModule, LoadSavedSubmarine)
BIND_COMMAND(RuzivevedoModule, CleanDuplicateStorageBoats)

void RuzivevedoModule::TransferSubmarineFromHQ(int32_t serialId) {
    Ref<SubmarineItem> boat = GetSubmarineBySerialId(serialId);
    if (!Knows(boat) || SlotOf(serialId) == State->ActiveSubmarineIndex) return;
    if (EmptySlotsWith(serialId) == 1) OnTransferSubmarine.Schedule(serialId);
    BerthStoredBoats();
}

void RuzivevedoModule::TransferSubmarineToHQ(Ref<SubmarineItem> subItem) {
    int32_t slot = GetEmptySlot();
    if (slot < 0) return;
    _perksModule->Renumber(subItem->SerialId, State->SerialId + 1);
    _basesModule->RenumberArrival(subItem->SerialId, State->SerialId + 1);
    subItem->SerialId = ++State->SerialId;
    subItem->FatigueLevel = FatigueWithin(subItem->FatigueLevel, subItem->ItemId);
    State->Slots[slot] = subItem;
}

void RuzivevedoModule::ForceTransfer(int32_t serialId) {
    if (Ref<SubmarineItem> boat = GetItemBySerialId(serialId)) boat->TransferTime = 0;
}

int32_t RuzivevedoModule::GetClosestTransferSerial(const String&, int64_t currentTime) const {
    int32_t best = -1;
    int64_t closest = 0;
    for (const Ref<SubmarineItem>& boat : State->Slots) {
        if (!boat || boat->TransferTime <= currentTime) continue;
        if (closest >= CommandTimestamp().Ticks() && boat->TransferTime >= closest) continue;
        closest = boat->TransferTime;
        best = boat->SerialId;
    }
    return best;
}

int32_t RuzivevedoModule::GetNotTransferingSubsCount() const {
    return static_cast<int32_t>(
        std::count_if(State->Slots.begin(), State->Slots.end(), [this](const auto& boat) { return IsLoaded(boat); }));
}

Ref<SubmarineItem> RuzivevedoModule::GetFirstNotEmptySub(int32_t currentBoatId) const {
    return State->Slots.Find(
        [&](const Ref<SubmarineItem>& boat) { return IsLoaded(boat) && boat->SerialId != currentBoatId; });
}

// A copy, since a record in two places would fall apart when the state is stored and read.
void RuzivevedoModule::SaveActiveBoat() { State->SavedActiveSubmarine = GetActiveSubmarine(); }

void RuzivevedoModule::ChooseSubBaseBoat(const Ref<SubmarineItem>& subBaseBoat) {
    if (IsSavedSubmarineExist())
        DismissGuest();
    else
        SaveActiveBoat();
    State->Slots[State->ActiveSubmarineIndex] = subBaseBoat;
}

// The headquarters only mirror the hangar.
bool RuzivevedoModule::IsHeldByBase(int32_t serialId) const {
    auto holds = [serialId](const List<Ref<SubmarineItem>>& boats) {
        return boats &&
               boats.Any([serialId](const Ref<SubmarineItem>& boat) { return boat && boat->SerialId == serialId; });
    };
    return _basesModule->GetAvailableBasesList().Any([&](const BaseInfo& base) {
        return base.Id != BasesModule::Headquarters &&
               (holds(base.AvailableBoatsList) || holds(base.BaseSlotsSubItems) ||
                holds(base.TransferedNotClaimedSubs) ||
                (base.MissionInProgressList &&
                 base.MissionInProgressList.Any(
                     [&](const MissionInProgressInfo& mission) { return holds(mission.RuzivevedoOnMission); })));
    });
}

// Whatever stands in the parked boat's place leaves it. A base keeps its own boats, and one that has travelled was sold
// or sent on since; but a boat that came as a reward meanwhile belongs to no base and finds its place in the hangar.
void RuzivevedoModule::DismissGuest() {
    _basesModule->UpdateSavedSubmarine();
    Ref<SubmarineItem> guest = GetSubmarine(State->ActiveSubmarineIndex);
    if (!guest) return;
    if (guest->SerialId == State->SavedActiveSubmarine->SerialId)
        State->SavedActiveSubmarine = guest; // itself, up to date
    else if (guest->PreviousBaseId.IsNullOrEmpty() && !IsHeldByBase(guest->SerialId))
        Berth(guest);
}

void RuzivevedoModule::LoadSavedSubmarine() {
    if (!IsSavedSubmarineExist()) return;
    DismissGuest();
    State->Slots[State->ActiveSubmarineIndex] = State->SavedActiveSubmarine;
    State->SavedActiveSubmarine = nullptr;
    LeaveUnknownBoat();
    BerthStoredBoats();
}

void RuzivevedoModule::CleanDuplicateStorageBoats() {
    List<Ref<SubmarineItem>> kept;
    for (const Ref<SubmarineItem>& boat : Storage())
        if (!kept.Any([&](const Ref<SubmarineItem>& other) { return other->SerialId == boat->SerialId; }))
            kept.Add(Clone(boat));
    State->Storage = kept;
}

void RuzivevedoModule::MigrateV2(const List<Ref<SubmarineItem>>& submarines) {
    if (!State->Storage.IsNullOrEmpty()) throw Error("State.Storage is not empty");
    State->Storage = submarines ? submarines.Copy() : List<Ref<SubmarineItem>>();
    auto convert = [this](const Ref<SubmarineItem>& boat) {
        List<Ref<ModuleSlotContext>> slots = EmptyModuleSlots();
        Map<String, int32_t> amounts;
        if (boat->Modules)
            for (const Ref<ConsumableModuleItem>& module : boat->Modules)
                if (module) amounts.Set(module->ItemId, amounts.GetOr(module->ItemId, 0) + 1);
        if (boat->ModuleSlots) {
            if (boat->ModuleSlots.Count() > slots.Count()) slots.Resize(boat->ModuleSlots.Count());
            for (int i = 0; i < boat->ModuleSlots.Count(); ++i) {
                const String& id = boat->ModuleSlots[i];
                if (!id.IsNull() && amounts.Has(id))
                    slots[i] = New<ModuleSlotContext>({.ModuleId = id, .Amount = amounts.At(id)});
            }
        }
        boat->ModulesContexts = slots;
        boat->ModuleSlots = nullptr;
        boat->Modules = nullptr;
        State->SerialId = std::max(State->SerialId, boat->SerialId);
    };
    for (const Ref<SubmarineItem>& boat : State->Storage) convert(boat);
    for (const Ref<SubmarineItem>& boat : State->Slots)
        if (boat) convert(boat);
}
