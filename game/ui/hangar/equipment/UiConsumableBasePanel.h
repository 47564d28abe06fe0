// The row of the active boat's slots: emblem, torpedoes and modules, of which the last ones open with the boat's level.
// It follows the boat and what is fitted by itself.
#pragma once

#include "game/services/texts/ILocalization.h"
#include "game/ui/hangar/equipment/UiConsumableItem.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

class StorageModule;

namespace Keldrath {

class UiUltItem;

class UiConsumableBasePanel : public engine::Behaviour {
public:
    virtual void SetInfo();
    virtual void OnItemClicked(UiConsumableItem& item); // a locked slot says what opens it
    int GetItemIndex(const UiConsumableItem& item) const;

protected:
    void OnCreated() override;
    void OnEnabled() override { SetInfo(); }
    static bool IsLocked(const UiConsumableItem& item) { return item.Data().State == ConsumableItemState::Lock; }

    List<Ref<UiConsumableItem>> _activeItems; // in the order of the boat's slots

private:
    ConsumableItemRenderData GetLockRenderData();
    ConsumableItemRenderData GetEmptyRenderData();
    ConsumableItemRenderData GetSlotRenderData(int slotIndex);
    void ShowItemLockBox(int level);

    Ref<UiUltItem> ultItem; // optional
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<ConsumableModule> _consumableModule;
    Service<StorageModule> _storageModule;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
    Ref<SubmarineItem> _submarineItem;
    Ref<SubmarineDef> _submarineDef;
};

// On the module screen. One slot is always selected, and is reported again whenever the row is drawn anew.
class UiSelectConsumablePanel : public UiConsumableBasePanel {
public:
    Event<UiConsumableItem&, int> OnSelectItem; // the cell and its slot

    void SetInfo() override;
    void OnItemClicked(UiConsumableItem& item) override;
    void SelectConsumable(int slotIndex);
    bool HasSlotLoaded(int slotIndex) const { return _activeItems[slotIndex]->Data().ItemId != ""; }

private:
    int _selected = 0;
};

// On other screens: a press opens the module screen on that slot.
class UiConsumablesPanel : public UiConsumableBasePanel {
public:
    void OnItemClicked(UiConsumableItem& item) override;
};

} // namespace Keldrath
