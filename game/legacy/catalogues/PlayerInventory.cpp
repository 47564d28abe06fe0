/*
 * Stores each item's count in the player prefs under a prefix and its id, and notes at creation
 * which known items have an entry.
 */
#include "game/legacy/catalogues/PlayerInventory.h"

#include "game/core/PlayerPrefsExtended.h"

COMPONENT(PlayerInventory)

void PlayerInventory::OnCreated() {
    // Must come first, because the saves are found by going through the references. The base
    // version leaves none.
    LoadInventoryReference();
    LocalPlayerItemsSaves();
}

void PlayerInventory::LocalPlayerItemsSaves() {
    for (const auto& [id, item] : _inventoryItemsReferenceDictionary)
        if (!id.IsNullOrEmpty() && HasSavedItemById(item)) _savedInventoryItems.Add(id);
}

bool PlayerInventory::HasSavedItemById(const InventoryItem& item) const {
    return PlayerPrefsExtended::HasKey(INVENTORY_ITEM + item._id);
}
void PlayerInventory::SaveItem(const InventoryItem& item) const {
    PlayerPrefsExtended::SetInt(INVENTORY_ITEM + item._id, item._count);
}
void PlayerInventory::DeleteItem(const InventoryItem& item) const {
    PlayerPrefsExtended::DeleteKey(INVENTORY_ITEM + item._id);
}
