#include "game/ui/hangar/panels/UiPerksPanel.h"

namespace Keldrath {

COMPONENT(UiPerksPanel, FIELD(_content), FIELD(_perkItemPrefab), FIELD(_contentSlots), FIELD(_perkSlotPrefab),
          FIELD(_interpolator))

Ref<UiPerkItem> UiPerksPanel::CreatePerkItem() {
    Ref<engine::Object> made = _perkItemPrefab->Owner().Copy({.parent = _content});
    made->SetActive(false);
    return made->Find<UiPerkItem>();
}
void UiPerksPanel::CreatePerkSlot(int level) {
    Ref<engine::Object> made = _perkSlotPrefab->Owner().Copy({.parent = _contentSlots});
    made->SetActive(true);
    Ref<UiPerkSlot> slot = made->Find<UiPerkSlot>();
    slot->SetView(false);
    slot->SetLevelValueText(level);
    _poolSlot.push_back(slot);
}

void UiPerksPanel::InitPool() {
    if (std::exchange(isInit, true)) return;
    _perkItemPrefab->Owner().SetActive(false);
    _perkSlotPrefab->Owner().SetActive(false);
    for (const Ref<PerkTriggerDef>& trigger : _definitions->PerkTriggerDefs) {
        _pool.push_back(CreatePerkItem());
        CreatePerkSlot(trigger->SubmarineLevel);
    }
}

Ref<UiPerkItem> UiPerksPanel::GetPerkFromPool() {
    if (_pool.empty()) return CreatePerkItem();
    Ref<UiPerkItem> item = _pool.front();
    _pool.erase(_pool.begin());
    return item;
}

void UiPerksPanel::ClearPerks() {
    for (const Ref<UiPerkItem>& item : std::exchange(_perks, {})) {
        item->Owner().SetActive(false);
        _pool.push_back(item);
    }
    for (const Ref<UiPerkSlot>& slot : _poolSlot) slot->SetView(false);
}

void UiPerksPanel::UpdatePerks(const Ref<SubmarineItem>& boat) {
    InitPool();
    ClearPerks();
    if (!boat || boat->Perks.IsNull()) return;
    for (const String& id : boat->Perks) {
        const Ref<PerkDefShort>* perk = _definitions->PerkDefShortDict.Find(id);
        if (!perk) continue; // no longer in the tables
        Ref<UiPerkItem> item = _perks.emplace_back(GetPerkFromPool());
        item->Owner().SetActive(true);
        item->SetData(**perk);
    }
    if (!_perks.empty() && _perks.size() < _poolSlot.size()) _poolSlot[_perks.size()]->SetView(true);
    for (size_t i = 0; i < std::min(_perks.size(), _poolSlot.size()); i++) _poolSlot[i]->SetUseView(false);
    if (_interpolator && _interpolator->Owner().IsActiveInHierarchy()) _interpolator->Play();
}

} // namespace Keldrath
