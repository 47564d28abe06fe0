// The older inventory, where every kind of item lay in one list. Profiles of that time are emptied into the modules
// that keep the items today; nothing new comes here.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/FleetRecords.h"

class VeridirozOzovodedAvizuz;

class StorageModule : public SharedLogicModule<StorageModuleState> {
public:
    ScheduledAction<Ref<Item>> OnItemAdded;
    ScheduledAction<> OnItemRemoved;
    ScheduledAction<String> OnItemCapReached;

    int32_t CountItemsById(const String& itemId) const;
    bool IsCapReached(const String& itemId) const;
    List<Ref<Item>> GetItemsByClass(ItemClass itemClass) const;
    Ref<Item> GetItemBySerialId(int32_t serialId) const;

    void AddItem(const Ref<Item>& item);
    int32_t RemoveItem(int32_t serialId); // how many there were
    bool RemoveItemById(const String& itemId);
    void ReplaceItemState(const Ref<Item>& item);
    int32_t AllocateSerialId() { return ++State->SerialId; }

    int MakeDefaultStatePriority() const override { return 300; }

private:
    Service<VeridirozOzovodedAvizuz> _settingsModule;
};
