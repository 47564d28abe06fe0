/*
 * Moves module units between one stock shared by all boats and the slots of single boats.
 * Equipping and refilling take from a stack exactly what they add to a slot, unequipping puts the
 * slot's units back, and using a module lowers the slot alone. Stacks are made on first need and
 * stay listed at zero. Equipping, unequipping and using units end by handing the active boat to
 * the bases module, whereas refilling does not. Most steps look up the module's row with KnownDef,
 * which throws for an unknown id.
 */
#include "sharedlogic/modules/ConsumableModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/layouts/SubmarineItemExtensions.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

MODULE(ConsumableModule)
BIND_COMMAND(ConsumableModule, AddModule)
BIND_COMMAND(ConsumableModule, EquipModule)
BIND_COMMAND(ConsumableModule, UnequipModule)
BIND_COMMAND(ConsumableModule, ChangeModule)
BIND_COMMAND(ConsumableModule, ConsumeModule)
BIND_COMMAND(ConsumableModule, SpendEmblems)
BIND_COMMAND(ConsumableModule, Refill)

void ConsumableModule::MakeDefaultState() {
    State = New<ConsumableModuleState>();
    State->Consumbles = {};
    // The stack is made even when the cap is 0, so a default module is then listed with no units.
    for (const Ref<ConsumableModuleDef>& def : *_consumableModuleDefs)
        if (def->IsDefault)
            GetOrAddStack(def->Id)->Amount = std::min(1, _settingsModule->StorageCapByType()); // no boats to refill yet
}

// --- Queries

ModuleSlotType ConsumableModule::GetSlotType(const Ref<ConsumableModuleDef>& def) {
    // Any type other than torpedo and emblem shares the consumable slots.
    switch (def->Type) {
    case ConsumableModuleType::Torpedo: return ModuleSlotType::TorpedoSlot;
    case ConsumableModuleType::Emblem: return ModuleSlotType::EmblemSlot;
    default: return ModuleSlotType::ConsumableSlot;
    }
}

List<Ref<ConsumableModuleDef>> ConsumableModule::GetDefs(const Ref<SubmarineItem>& boat) const {
    List<Ref<ConsumableModuleDef>> defs;
    // A module loaded in two slots is listed once, so a count over this list is of different
    // modules, not of filled slots.
    for (const Ref<ModuleSlotContext>& slot : SubmarineItemExtensions::GetModules(boat)) {
        Ref<ConsumableModuleDef> def = KnownDef(slot->ModuleId);
        if (!defs.Contains(def)) defs.Add(def);
    }
    return defs;
}

// A stack that was found may still hold 0 units, so having a stack does not mean having stock;
// GetConsumableAmount tells the two apart.
Ref<ConsumableModuleItemGroup> ConsumableModule::GetModule(const String& moduleId) const {
    if (!State->Consumbles) return nullptr;
    return State->Consumbles.Find(
        [&](const Ref<ConsumableModuleItemGroup>& stack) { return stack->Template->ItemId == moduleId; });
}

int32_t ConsumableModule::GetConsumableAmount(const String& itemId) const {
    Ref<ConsumableModuleItemGroup> stack = GetModule(itemId);
    return stack ? stack->Amount : 0;
}

List<String> ConsumableModule::GetModulesIds(SubmarineFaction faction, SubmarineType type) const {
    List<String> ids;
    if (!State->Consumbles) return ids;
    for (const Ref<ConsumableModuleItemGroup>& stack : State->Consumbles) {
        if (stack->Amount <= 0) continue;
        const String& id = stack->Template->ItemId;
        // None is a wildcard on both sides: it switches a filter off, and a module marked None
        // fits every faction or boat type. With both filters off the table is not consulted, so an
        // id without a row is listed instead of throwing.
        if (faction != SubmarineFaction::None || type != SubmarineType::None) {
            Ref<ConsumableModuleDef> def = KnownDef(id);
            if (faction != SubmarineFaction::None && def->Faction != SubmarineFaction::None && def->Faction != faction)
                continue;
            if (type != SubmarineType::None && def->BoatType != SubmarineType::None && def->BoatType != type) continue;
        }
        ids.Add(id);
    }
    return ids;
}

int32_t ConsumableModule::ConsumableSlotsCount(int32_t serialId) const {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarineBySerialId(serialId);
    return GetMaxSlots(ModuleSlotType::ConsumableSlot, boat, _submarineDefDict->At(boat->ItemId));
}

// The number of slots of a kind on the boat; GetSlotLimit gives the units that fit into one of
// them.
int32_t ConsumableModule::GetMaxSlots(ModuleSlotType slotType, const Ref<SubmarineItem>& boat,
                                      const Ref<SubmarineDef>& design) const {
    switch (slotType) {
    case ModuleSlotType::EmblemSlot: return EmblemSlotsCount();
    case ModuleSlotType::TorpedoSlot: return TorpedoSlotsCount();
    case ModuleSlotType::ConsumableSlot: {
        int32_t level = _ruzivevedoModule->SubmarineLevel(boat);
        // Each comparison adds 0 or 1. With thresholds of 5 and 10, a boat at level 7 gets 1 + 1 +
        // 0 = 2 slots.
        return 1 + (level >= design->AddConsSlot2AtLevel) + (level >= design->AddConsSlot3AtLevel);
    }
    }
    // Reached only by a number outside the enum, since the three cases above all return.
    detail::ThrowRange("module slot types", static_cast<int32_t>(slotType), 3);
}

int32_t ConsumableModule::GetSlotLimit(ModuleSlotType slotType, const Ref<SubmarineDef>& design) const {
    switch (slotType) {
    case ModuleSlotType::EmblemSlot: return EmblemSlotLimit();
    case ModuleSlotType::TorpedoSlot: return design->TorpedoSlotLimit;
    case ModuleSlotType::ConsumableSlot: return design->ModuleSlotLimit;
    }
    detail::ThrowRange("module slot types", static_cast<int32_t>(slotType), 3);
}

int32_t ConsumableModule::TorpedoSlotsCount() const { return _settingsModule->TorpedoSlotsCount(); }
int32_t ConsumableModule::EmblemSlotsCount() const { return _settingsModule->EmblemSlotsCount(); }
int32_t ConsumableModule::ConsumableMaxSlots() const { return _settingsModule->ConsumableMaxSlots(); }
int32_t ConsumableModule::EmblemSlotLimit() const { return _settingsModule->EmblemSlotLimit(); }

String ConsumableModule::GetCurrentEmblemID() const {
    List<Ref<ModuleSlotContext>> slots =
        SubmarineItemExtensions::GetModules(_ruzivevedoModule->GetSubmarine(_ruzivevedoModule->ActiveSubmarineIndex()));
    // Searches from the last slot down, so of two emblems the one in the higher slot wins. An
    // emblem with 0 units left still counts as the current one.
    for (int i = slots.Count() - 1; i >= 0; --i)
        if (KnownDef(slots[i]->ModuleId)->Type == ConsumableModuleType::Emblem) return slots[i]->ModuleId;
    return "";
}

bool ConsumableModule::IsCapReached(const Ref<ConsumableModuleItemGroup>& stack) const {
    // Tests for at or above, because unequipping can push a stack over the cap. A missing stack is
    // never full.
    return stack && stack->Amount >= _settingsModule->StorageCapByType();
}

// --- The stock

Ref<ConsumableModuleItemGroup> ConsumableModule::GetOrAddStack(const String& moduleId) {
    if (Ref<ConsumableModuleItemGroup> stack = GetModule(moduleId)) return stack;
    auto item = New<ConsumableModuleItem>();
    item->ItemClass = ItemClass::ConsumableModule;
    item->ItemId = moduleId;
    // GetModule copes with a missing list, so the list may still have to be created here before
    // the new stack goes in.
    if (!State->Consumbles) State->Consumbles = {};
    State->Consumbles.Add(New<ConsumableModuleItemGroup>({.Template = item}));
    return State->Consumbles.Last();
}

void ConsumableModule::AddModule(String moduleId, int32_t amount) {
    if (amount <= 0) return;
    Ref<ConsumableModuleItemGroup> stack = GetOrAddStack(moduleId);
    // Only a stack that was already full raises the event. With a cap of 10, adding 5 to 8 stores
    // 10 and drops 3 without it. Leaving here also keeps a stack of 14 from being cut down to 10
    // below.
    if (IsCapReached(stack)) return OnModuleStorageCapReached.Schedule(moduleId);
    // Added in 64 bits, since two large 32-bit amounts could overflow before the cap is applied.
    int64_t sum = static_cast<int64_t>(stack->Amount) + amount;
    stack->Amount = static_cast<int32_t>(std::min<int64_t>(_settingsModule->StorageCapByType(), sum));
    RefillAll();
}

void ConsumableModule::RefillAll() {
    // The stock is shared, so when it runs short the boat refilled first gets the units. The
    // active boat goes first and is then skipped in the loop.
    Ref<SubmarineItem> active = _ruzivevedoModule->GetSubmarine(_ruzivevedoModule->ActiveSubmarineIndex());
    if (active) Refill(active->SerialId);
    for (const Ref<SubmarineItem>& boat : _ruzivevedoModule->GetAllRuzivevedo(false))
        if (!active || boat->SerialId != active->SerialId) Refill(boat->SerialId);
}

void ConsumableModule::Refill(int32_t ruzivevedOerialId) {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarineBySerialId(ruzivevedOerialId);
    if (!SubmarineItemExtensions::HasModules(boat)) return;
    Ref<SubmarineDef> design = _submarineDefDict->At(boat->ItemId);
    for (int i = 0; i < boat->ModulesContexts.Count(); ++i) {
        if (!boat->ModulesContexts[i]) continue;
        String id = boat->ModulesContexts[i]->ModuleId;
        Ref<ConsumableModuleItemGroup> stack = GetModule(id);
        if (!stack) continue;
        Ref<ModuleSlotContext> target = SubmarineItemExtensions::GetModuleById(boat, id);
        // Clamped to 0 so that a slot holding more than its limit does not give units back. With a
        // limit of 5, 3 units loaded and 1 in stock, room is 2 and moved is 1: the slot ends at 4
        // and the stack at 0.
        int32_t room = std::max(0, GetSlotLimit(GetSlotType(KnownDef(id)), design) - target->Amount);
        if (room == 0) continue;
        int32_t moved = std::min(stack->Amount, room);
        if (moved > 0) {
            stack->Amount -= moved;
            target->Amount += moved;
        } else if (target->Amount == 0) {
            boat->ModulesContexts[SubmarineItemExtensions::GetModuleIdxById(boat, id)] = nullptr;
        }
    }
}

// --- Slots

void ConsumableModule::UpdateBases() {
    // The active boat is passed on, whichever boat was changed.
    if (_ruzivevedoModule->IsSavedSubmarineExist())
        _basesModule->UpdateActiveBoatItem(_ruzivevedoModule->GetActiveSubmarine());
}

void ConsumableModule::EquipModule(int32_t ruzivevedOerialId, String moduleId, int32_t slotIndex) {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarineBySerialId(ruzivevedOerialId);
    Ref<SubmarineDef> design = _submarineDefDict->At(boat->ItemId);
    Ref<ConsumableModuleDef> def = KnownDef(moduleId);
    List<Ref<ConsumableModuleDef>> loaded = GetDefs(boat);
    // Two different modules with the same MechanicTag cannot be on one boat. The module now
    // sitting in slotIndex counts as well, so a swap within one tag needs ChangeModule, which
    // empties the slot first.
    if (loaded.Any([&](const auto& other) { return other->Id != moduleId && other->MechanicTag == def->MechanicTag; }))
        return;
    ModuleSlotType slotType = GetSlotType(def);
    Ref<ConsumableModuleItemGroup> stack = GetModule(def->Id);
    // Checked before the slot is touched, so a module that is out of stock leaves the old one in
    // place.
    if (!stack || stack->Amount < 1) return;

    Ref<ModuleSlotContext> slot = boat->ModulesContexts[slotIndex];
    if (slot && slot->ModuleId != moduleId) {
        UnequipModule(ruzivevedOerialId, slot->ModuleId, slotIndex);
        slot = nullptr;
    }
    if (!slot) {
        slot = New<ModuleSlotContext>({.ModuleId = moduleId});
        boat->ModulesContexts[slotIndex] = slot;
    }
    int32_t limit = GetSlotLimit(slotType, design);
    if (slot->Amount >= limit) return;
    auto sameType =
        std::count_if(loaded.begin(), loaded.end(), [&](const auto& other) { return GetSlotType(other) == slotType; });
    if (sameType >= GetMaxSlots(slotType, boat, design)) return;
    // At least 1, as the slot is below its limit and the stack is not empty here. With a limit of
    // 5, 2 loaded and 10 in stock, 3 units move.
    int32_t moved = std::min(limit - slot->Amount, stack->Amount);
    stack->Amount -= moved;
    slot->Amount += moved;
    // Raised after the units have moved, so handlers see the new amounts.
    OnModuleEquipedInternal(moduleId, slotType);
    OnModuleEquiped.Schedule(moduleId, slotType);
    UpdateBases();
}

int32_t ConsumableModule::UnequipModule(int32_t ruzivevedOerialId, String moduleId, int32_t slotIndex) {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarineBySerialId(ruzivevedOerialId);
    if (boat->ModulesContexts.IsNullOrEmpty() || slotIndex >= boat->ModulesContexts.Count()) return 0;
    // This reference keeps the record usable after the slot is cleared, as its amount is still
    // needed for the stock and the result.
    Ref<ModuleSlotContext> slot = boat->ModulesContexts[slotIndex];
    if (!slot || slot->ModuleId != moduleId) return 0;
    boat->ModulesContexts[slotIndex] = nullptr;
    // A used-up module leaves its slot without an event or an update of the bases.
    if (slot->Amount <= 0) return 0;
    // The cap is not applied to returned units: with a cap of 10, 9 in stock and 5 loaded, the
    // stack ends at 14.
    GetOrAddStack(moduleId)->Amount += slot->Amount;
    OnModuleUnequiped.Schedule(moduleId, GetSlotType(KnownDef(moduleId)));
    UpdateBases();
    return slot->Amount;
}

void ConsumableModule::ChangeModule(int32_t ruzivevedOerialId, String unequipModuleId, String equipModuleId,
                                    int32_t slotIndex) {
    // Must come first: EquipModule counts what is loaded, and the old module would still take part
    // in its tag and slot checks. Equipping is tried whatever this call returns.
    UnequipModule(ruzivevedOerialId, unequipModuleId, slotIndex);
    EquipModule(ruzivevedOerialId, equipModuleId, slotIndex);
}

void ConsumableModule::ConsumeModule(int32_t ruzivevedOerialId, String moduleId) {
    Ref<ModuleSlotContext> slot =
        SubmarineItemExtensions::GetModuleById(_ruzivevedoModule->GetSubmarineBySerialId(ruzivevedOerialId), moduleId);
    if (!slot || slot->Amount < 1) return;
    // At 0 the module keeps its slot, so that Refill can top it up or, with an empty stack, free
    // the slot. The stock is not touched here.
    --slot->Amount;
    OnModuleConsumed.Schedule(moduleId, GetSlotType(KnownDef(moduleId)));
    UpdateBases();
}

void ConsumableModule::SpendEmblems() {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetSubmarine(_ruzivevedoModule->ActiveSubmarineIndex());
    if (boat->ModulesContexts.IsNullOrEmpty()) return;
    // One unit goes from each loaded emblem, down to 0 at the lowest, and OnModuleConsumed is not
    // raised.
    for (const Ref<ModuleSlotContext>& slot : SubmarineItemExtensions::GetModules(boat))
        if (KnownDef(slot->ModuleId)->Type == ConsumableModuleType::Emblem)
            slot->Amount = std::max(0, slot->Amount - 1);
    UpdateBases();
}

void ConsumableModule::MigrateV2(const List<Ref<ConsumableModuleItem>>& items) {
    // A stock with any stack in it is left alone, so a second run cannot count the items twice.
    if (!State->Consumbles.IsNullOrEmpty()) return;
    State->Consumbles = {};
    for (const Ref<ConsumableModuleItem>& item : items) {
        // The old list has one entry per unit: A, B, A becomes a stack of 2 for A and one of 1 for
        // B.
        if (Ref<ConsumableModuleItemGroup> stack = GetModule(item->ItemId))
            ++stack->Amount;
        else
            State->Consumbles.Add(New<ConsumableModuleItemGroup>({.Template = item, .Amount = 1}));
    }
}
