#include "game/ui/hangar/equipment/UiConsumableStoragePanel.h"

#include "engine/ui/widgets/Toggle.h"
#include "game/kit/effects/UIParticlesHelper.h"
#include "game/kit/widgets/UIColorButton.h"
#include "game/ui/hangar/equipment/UiModuleInfoPanel.h"
#include "sharedlogic/modules/FirstUserExperienceModule.h"

namespace Keldrath {

COMPONENT(UiConsumableStoragePanel, FIELD(_moduleInfoPanel), FIELD(_content), FIELD(_toggleShowCompatible),
          FIELD(_buttonInstall), FIELD(_hintButton), FIELD(_hintPanel))

void UiConsumableStoragePanel::OnCreated() {
    _toggleShowCompatible->OnChange.Subscribe(this, [this](bool) { UpdateStorage(); });
}

// ---- the list

void UiConsumableStoragePanel::ShowConsumablesByType(UiConsumableItem& slot) {
    _selectedConsumableItem = &slot;
    UpdateStorage();
}

// By tier; within one the latest comes first.
std::vector<ConsumableItemRenderData> UiConsumableStoragePanel::ItemsForSlot() {
    List<String> ids = _toggleShowCompatible->On()
                           ? _consumableModule->GetModulesIds(SubmarineFaction::None, SubmarineType::None)
                           : _consumableModule->GetModulesIds(_submarineDef->Faction, _submarineDef->BoatType);
    for (const Ref<ConsumableModuleDef>& def : _fitted)
        if (_consumableModule->HasStorageModule(def->Id) && !ids.Contains(def->Id)) ids.Add(def->Id);

    ModuleSlotType type = _selectedConsumableItem->SlotType();
    std::vector<ConsumableItemRenderData> items;
    for (const String& id : ids) {
        Ref<ConsumableModuleDef> def = _consumableModule->GetDef(id);
        if (!def || ConsumableModule::GetSlotType(def) != type) continue;
        items.push_back({.ItemId = id,
                         .Amount = _consumableModule->GetConsumableAmount(id),
                         .Tier = def->Tier,
                         .Icon = _spritesDatabase->GetSprite(PictureOf(id, type)),
                         .SelectAction = [this](UiConsumableItem& item) { OnSelectConsumableItem(item); },
                         .Loaded = _fitted.Contains(def),
                         .InActiveSlot = id == _selectedConsumableItem->Data().ItemId,
                         .Uncompatible = !IsItemCompatible(*_submarineDef, *def),
                         .State = UiConsumableItem::GetStateByModuleType(type),
                         .Faction = def->Faction,
                         .Rarity = def->Rarity});
    }
    std::ranges::reverse(items);
    std::ranges::stable_sort(items, {}, &ConsumableItemRenderData::Tier);
    return items;
}

void UiConsumableStoragePanel::UpdateStorage() {
    if (!_selectedConsumableItem || !Owner().IsActiveInHierarchy()) return;
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    _submarineDef = _ruzivevedoModule->GetSubmarineDef(boat->ItemId);
    _fitted = _consumableModule->GetDefs(boat);
    std::vector<ConsumableItemRenderData> items = ItemsForSlot();
    _content->Show(items);
    _buttonInstall->Owner().SetActive(!items.empty());
    if (items.empty()) {
        _moduleInfoPanel->SetNoDescription(*_selectedConsumableItem);
        _moduleInfoPanel->ClearInfoModule();
    } else {
        Ref<UiConsumableItem> inSlot = _content->CellOf(_selectedConsumableItem->Data().ItemId);
        OnSelectConsumableItem(inSlot ? *inSlot : *_content->CellOf(items.front().ItemId));
    }
    CheckHint();
}

void UiConsumableStoragePanel::OnSelectConsumableItem(UiConsumableItem& item) {
    _selectedConsumableId = item.Data().ItemId;
    _moduleInfoPanel->SetInfoModule(item);
    _content->SelectOnly(item);
    SetButtonState(item.Data());
}

// ---- the button

void UiConsumableStoragePanel::SetButtonState(const ConsumableItemRenderData& item) {
    auto set = [this](InstallButtonState state, const char* label, ButtonColor colour) {
        _buttonState = state;
        _buttonInstall->SetView(colour, label);
    };
    using enum InstallButtonState;
    const ConsumableModuleDef& module = *_consumableModule->GetDef(item.ItemId);
    if (item.InActiveSlot) return set(TakeOff, "ModuleTakeOffButton", ButtonColor::Green);
    if (item.Loaded) return set(Using, "ModuleIsUseButton", ButtonColor::Red);
    if (HasAlreadyThatMechanic(module)) return set(RepeatMechanic, "ModuleMechanicUseButton", ButtonColor::Red);
    if (item.Uncompatible) return set(Uncompatible, GetUncompatibleText(*_submarineDef, module), ButtonColor::Red);
    set(Install, "ModuleInstallButton", ButtonColor::Blue);
}

std::string_view UiConsumableStoragePanel::GetFixedNameByModuleId(const String& id) {
    std::string_view whole = id.View();
    return whole.size() < 2 ? whole : whole.substr(0, whole.size() - 2);
}

// Another tier of what the selected slot holds may take its place.
bool UiConsumableStoragePanel::HasAlreadyThatMechanic(const ConsumableModuleDef& module) const {
    if (module.Type == ConsumableModuleType::Emblem) return false;
    if (GetFixedNameByModuleId(_selectedConsumableItem->Data().ItemId) == GetFixedNameByModuleId(module.Id))
        return false;
    return _fitted.Any(
        [&](const auto& other) { return other->Id != module.Id && other->MechanicTag == module.MechanicTag; });
}

static bool FitsType(const SubmarineDef& boat, const ConsumableModuleDef& module) {
    return module.BoatType == SubmarineType::None || module.BoatType == boat.BoatType;
}

static bool FitsFaction(const SubmarineDef& boat, const ConsumableModuleDef& module) {
    return module.Faction == SubmarineFaction::None || module.Faction == boat.Faction;
}

bool UiConsumableStoragePanel::IsItemCompatible(const SubmarineDef& boat, const ConsumableModuleDef& module) {
    return FitsType(boat, module) && FitsFaction(boat, module);
}

const char* UiConsumableStoragePanel::GetUncompatibleText(const SubmarineDef& boat, const ConsumableModuleDef& module) {
    if (!FitsType(boat, module)) return "ModuleTypeUncompatible";
    return FitsFaction(boat, module) ? "ModuleNotImplemented" : "ModuleFractionUncompatible";
}

// Leads a new player to the torpedo slot, and there to the button.
void UiConsumableStoragePanel::CheckHint() {
    bool hints = _firstUserExperience->IsHintConsumableButton() && !(_abTesting && _abTesting->IsInExperimentGroup());
    bool isTorpedo = _selectedConsumableItem->SlotType() == ModuleSlotType::TorpedoSlot;
    _hintButton->SetIsPlayed(hints && isTorpedo);
    _hintPanel->SetIsPlayed(hints && !isTorpedo);
}

} // namespace Keldrath
