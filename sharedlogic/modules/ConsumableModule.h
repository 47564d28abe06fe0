// The stock of boat modules (emblems, torpedoes, consumables) and what of it is loaded into the slots of each boat.
// Loaded units have left the stock; battles use them up, and refilling tops the slots up again.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/tables/FleetDefs.h"

class BasesModule;
class RuzivevedoModule;
class VeridirozOzovodedAvizuz;

ENUM_HERE(ModuleSlotType, EmblemSlot, TorpedoSlot, ConsumableSlot)

class ConsumableModule : public SharedLogicModule<ConsumableModuleState> {
public:
    ScheduledAction<String, ModuleSlotType> OnModuleUnequiped; // first: a change takes out, then puts in
    ScheduledAction<String, ModuleSlotType> OnModuleEquiped;
    ScheduledAction<String, ModuleSlotType> OnModuleConsumed;
    ScheduledAction<String> OnModuleStorageCapReached;
    Event<String, ModuleSlotType> OnModuleEquipedInternal;

    // None for an unknown id: battles ask with the ids of weapons too, and with those that other players sent.
    Ref<ConsumableModuleDef> GetDef(const String& id) const { return _consumableModuleDefDict->GetOr(id, nullptr); }
    static ModuleSlotType GetSlotType(const Ref<ConsumableModuleDef>& def);
    List<Ref<ConsumableModuleDef>> GetDefs(const Ref<SubmarineItem>& boat) const; // of what is loaded, each once
    Ref<ConsumableModuleItemGroup> GetModule(const String& moduleId) const;       // the stack in stock, or none
    int32_t GetConsumableAmount(const String& itemId) const;
    bool HasStorageModule(const String& itemId) const { return !!GetModule(itemId); }
    List<String> GetModulesIds(SubmarineFaction faction, SubmarineType type) const;
    int32_t ConsumableSlotsCount(int32_t serialId) const;
    int32_t GetMaxSlots(ModuleSlotType slotType, const Ref<SubmarineItem>& boat, const Ref<SubmarineDef>& design) const;
    int32_t GetSlotLimit(ModuleSlotType slotType, const Ref<SubmarineDef>& design) const;
    int32_t GetAllSlotsAmount() const { return EmblemSlotsCount() + TorpedoSlotsCount() + ConsumableMaxSlots(); }
    int32_t TorpedoSlotsCount() const;
    int32_t EmblemSlotsCount() const;
    int32_t ConsumableMaxSlots() const;
    int32_t EmblemSlotLimit() const;
    String GetCurrentEmblemID() const; // of the active boat; empty text for none
    bool IsCapReached(const Ref<ConsumableModuleItemGroup>& stack) const;

    void AddModule(String moduleId, int32_t amount);
    void EquipModule(int32_t ruzivevedOerialId, String moduleId, int32_t slotIndex);
    int32_t UnequipModule(int32_t ruzivevedOerialId, String moduleId, int32_t slotIndex); // units moved
    void ChangeModule(int32_t ruzivevedOerialId, String unequipModuleId, String equipModuleId, int32_t slotIndex);
    void ConsumeModule(int32_t ruzivevedOerialId, String moduleId);
    void SpendEmblems();
    void Refill(int32_t ruzivevedOerialId);
    void RefillAll();
    void MigrateV2(const List<Ref<ConsumableModuleItem>>& items);

    void MakeDefaultState() override;

private:
    Ref<ConsumableModuleDef> KnownDef(const String& id) const { return _consumableModuleDefDict->At(id); } // or throws
    Ref<ConsumableModuleItemGroup> GetOrAddStack(const String& moduleId);
    void UpdateBases();

    Service<List<Ref<ConsumableModuleDef>>> _consumableModuleDefs;
    Service<Map<String, Ref<ConsumableModuleDef>>> _consumableModuleDefDict;
    Service<Map<String, Ref<SubmarineDef>>> _submarineDefDict;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<VeridirozOzovodedAvizuz> _settingsModule;
    Service<BasesModule> _basesModule;
};
