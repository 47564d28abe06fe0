#include "sharedlogic/modules/StorageModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

MODULE(StorageModule)
BIND_COMMAND(StorageModule, RemoveItem)

int32_t StorageModule::CountItemsById(const String& itemId) const {
    return static_cast<int32_t>(std::count_if(State->Items.begin(), State->Items.end(),
                                              [&](const Ref<Item>& item) { return item->ItemId == itemId; }));
}

bool StorageModule::IsCapReached(const String& itemId) const {
    return CountItemsById(itemId) >= _settingsModule->StorageCapByType();
}

List<Ref<Item>> StorageModule::GetItemsByClass(ItemClass itemClass) const {
    List<Ref<Item>> items;
    for (const Ref<Item>& item : State->Items)
        if (item->ItemClass == itemClass) items.Add(item);
    return items;
}

Ref<Item> StorageModule::GetItemBySerialId(int32_t serialId) const {
    return State->Items.Find([serialId](const Ref<Item>& item) { return item->SerialId == serialId; });
}

void StorageModule::AddItem(const Ref<Item>& item) {
    if (IsCapReached(item->ItemId)) {
        Log(Format("Max amount of {} reached. Current amount={}", item->ItemId, CountItemsById(item->ItemId)));
        OnItemCapReached.Schedule(item->ItemId);
        return;
    }
    State->Items.Add(item);
    OnItemAdded.Schedule(item);
}

int32_t StorageModule::RemoveItem(int32_t serialId) {
    int32_t removed = State->Items.RemoveAll([serialId](const Ref<Item>& item) { return item->SerialId == serialId; });
    OnItemRemoved.Schedule();
    return removed;
}

bool StorageModule::RemoveItemById(const String& itemId) {
    int index = State->Items.FindIndex([&](const Ref<Item>& item) { return item->ItemId == itemId; });
    if (index < 0) return false;
    State->Items.RemoveAt(index);
    OnItemRemoved.Schedule();
    return true;
}

void StorageModule::ReplaceItemState(const Ref<Item>& item) {
    int index = State->Items.FindIndex([&](const Ref<Item>& other) { return other->SerialId == item->SerialId; });
    if (index >= 0) State->Items[index] = item;
}
