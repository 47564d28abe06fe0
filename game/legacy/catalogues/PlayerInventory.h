// The first inventory: counts by item, saved with the profile. A derived class says which items there are.
#pragma once

#include "base/Map.h"
#include "engine/core/Behaviour.h"

struct InventoryItem {
    String _id = "";
    int32_t _count = 0;

    int32_t GetItemCount() const { return _count; }
};

class PlayerInventory : public engine::Behaviour {
public:
    static constexpr const char* INVENTORY_ITEM = "Inventory.ItemId.";

    bool HasReferences() const { return _inventoryItemsReferenceDictionary.Count() > 0; }
    bool HasSavedItemById(const InventoryItem& item) const;
    void SaveItem(const InventoryItem& item) const;
    void DeleteItem(const InventoryItem& item) const;

protected:
    void OnCreated() override;
    virtual void LoadInventoryReference() { _inventoryItemsReferenceDictionary.Clear(); }
    virtual void LocalPlayerItemsSaves(); // notes which of the items were saved

    Map<String, InventoryItem> _inventoryItemsReferenceDictionary;
    List<String> _savedInventoryItems;
};
