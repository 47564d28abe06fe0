#include "game/ui/hangar/equipment/UiConsumableBasePanel.h"

#include "game/kit/framework/MessageBoxScreen.h"
#include "game/ui/hangar/equipment/UiConsumableMenuController.h"
#include "game/ui/hangar/fleet/UiUltItem.h"
#include "sharedlogic/modules/StorageModule.h"

namespace Keldrath {

COMPONENT(UiConsumableBasePanel, FIELD(_activeItems), FIELD(ultItem))
COMPONENT(UiSelectConsumablePanel, BASE(UiConsumableBasePanel))
COMPONENT(UiConsumablesPanel, BASE(UiConsumableBasePanel))

void UiConsumableBasePanel::OnCreated() {
    auto redraw = [this](auto...) {
        if (Owner().IsActiveInHierarchy()) SetInfo();
    };
    _ruzivevedoModule->OnChangeSelectedSubmarineIndex.Subscribe(this, redraw);
    _consumableModule->OnModuleEquiped.Subscribe(this, redraw);
    _consumableModule->OnModuleUnequiped.Subscribe(this, redraw);
    _consumableModule->OnModuleConsumed.Subscribe(this, redraw);
    _storageModule->OnItemRemoved.Subscribe(this, redraw);
}

void UiConsumableBasePanel::SetInfo() {
    _submarineItem = _ruzivevedoModule->GetActiveSubmarine();
    _submarineDef = _ruzivevedoModule->GetSubmarineDef(_submarineItem->ItemId);
    if (ultItem) ultItem->SetUltInfo(*_submarineDef);
    int open = _consumableModule->GetMaxSlots(ModuleSlotType::ConsumableSlot, _submarineItem, _submarineDef);
    for (int i = 0; i < _activeItems.Count(); i++) {
        UiConsumableItem& cell = *_activeItems[i];
        bool isLocked = cell.SlotType() == ModuleSlotType::ConsumableSlot && open-- <= 0;
        ConsumableItemRenderData data = isLocked ? GetLockRenderData() : GetSlotRenderData(i);
        data.SelectAction = [this](UiConsumableItem& item) { OnItemClicked(item); };
        cell.SetData(data);
        cell.SetSelected(false);
    }
}

ConsumableItemRenderData UiConsumableBasePanel::GetLockRenderData() {
    return {.Icon = _spritesDatabase->GetSprite("Lock"), .State = ConsumableItemState::Lock};
}

ConsumableItemRenderData UiConsumableBasePanel::GetEmptyRenderData() {
    return {.Icon = _spritesDatabase->GetSprite("Empty"), .State = ConsumableItemState::Empty};
}

ConsumableItemRenderData UiConsumableBasePanel::GetSlotRenderData(int slotIndex) {
    const List<Ref<ModuleSlotContext>>& slots = _submarineItem->ModulesContexts;
    Ref<ModuleSlotContext> slot = !slots.IsNull() && slotIndex < slots.Count() ? slots[slotIndex] : nullptr;
    Ref<ConsumableModuleDef> def = slot ? _consumableModule->GetDef(slot->ModuleId) : nullptr;
    if (!def) return GetEmptyRenderData();
    ModuleSlotType type = _activeItems[slotIndex]->SlotType();
    return {.ItemId = def->Id,
            .Amount = slot->Amount,
            .Tier = def->Tier,
            .Icon = _spritesDatabase->GetSprite(PictureOf(def->Id, type)),
            .State = UiConsumableItem::GetStateByModuleType(type),
            .Rarity = def->Rarity};
}

int UiConsumableBasePanel::GetItemIndex(const UiConsumableItem& item) const {
    return _activeItems.FindIndex([&](const Ref<UiConsumableItem>& cell) { return cell.TryGet() == &item; });
}

void UiConsumableBasePanel::OnItemClicked(UiConsumableItem& item) {
    if (!IsLocked(item)) return;
    bool isLast = GetItemIndex(item) == _activeItems.Count() - 1;
    ShowItemLockBox(isLast ? _submarineDef->AddConsSlot3AtLevel : _submarineDef->AddConsSlot2AtLevel);
}

void UiConsumableBasePanel::ShowItemLockBox(int level) {
    MessageBoxScreen::Show({.Caption = _localization->Get("ModuleLock"),
                            .Description = _localization->Format("ModuleLockFull", {Format("{}", level)}),
                            .ButtonALabel = _localization->Get("OK")});
}

// ---- on the module screen

void UiSelectConsumablePanel::SetInfo() {
    UiConsumableBasePanel::SetInfo();
    SelectConsumable(IsLocked(*_activeItems[_selected]) ? 0 : _selected); // it was open on another boat
}

void UiSelectConsumablePanel::OnItemClicked(UiConsumableItem& item) {
    UiConsumableBasePanel::OnItemClicked(item);
    if (!IsLocked(item)) SelectConsumable(GetItemIndex(item));
}

void UiSelectConsumablePanel::SelectConsumable(int slotIndex) {
    _selected = slotIndex;
    for (int i = 0; i < _activeItems.Count(); i++) _activeItems[i]->SetSelected(i == slotIndex);
    OnSelectItem(*_activeItems[slotIndex], slotIndex);
}

// ---- elsewhere

void UiConsumablesPanel::OnItemClicked(UiConsumableItem& item) {
    UiConsumableBasePanel::OnItemClicked(item);
    if (IsLocked(item)) return;
    Service<TavrinLib::UI::Gui>()->Show<UiConsumableMenuController>()->SelectConsumableController(GetItemIndex(item));
}

} // namespace Keldrath
