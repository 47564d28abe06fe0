#include "game/ui/hangar/paint/UiCustomizationController.h"

#include "game/battle/vessels/CustomizationLoader.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/kit/widgets/UIColorButton.h"
#include "game/ui/hangar/equipment/UiModuleInfoPanel.h"
#include "game/ui/hangar/stage/SubmarineCustomizationBehaviour.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"

namespace Keldrath {

COMPONENT(UiCustomizationController, FIELD(PricePanelCtx, "pricePanelCtx"), FIELD(_categoriesCtx),
          FIELD(_customizationTypeCtx), FIELD(_moduleInfoPanel), FIELD(_content), FIELD(_iconShadow),
          FIELD(_changeBoatRightBtn), FIELD(_changeBoatLeftBtn), FIELD(_uiColorButtonInstall), FIELD(_buttonInstall),
          FIELD(_noColorChoosedText), FIELD(_toEquipYouNeedText), HANDLER(SelectCustType), HANDLER(SelectCategory))

void UiCustomizationController::OnCreated() {
    _buttonInstall->OnClick.Subscribe(this, [this] { ShowsPaints() ? TryToUpgradeColor() : TryToUpgradeDecal(); });
    _categoriesCtx->ColorCatBtn->OnClick.Subscribe(this, [this] { PressCategory("Color"); });
    _categoriesCtx->CamouflageBtn->OnClick.Subscribe(this, [this] { PressCategory("Camouflage"); });
    _categoriesCtx->Cat3Btn->OnClick.Subscribe(this, [this] { PressCategory("Event"); });
    _categoriesCtx->Cat4Btn->OnClick.Subscribe(this, [this] { PressCategory("Cat4"); });
    _customizationTypeCtx->ColorButton->OnClick.Subscribe(this, [this] { ChangeCustType("Colors"); });
    _customizationTypeCtx->DecalButton->OnClick.Subscribe(this, [this] { ChangeCustType("Decals"); });
    _changeBoatRightBtn->OnClick.Subscribe(this, &UiCustomizationController::NextSubmarine);
    _changeBoatLeftBtn->OnClick.Subscribe(this, &UiCustomizationController::PrevSubmarine);
    Log::Info("LockerList = {}", fmt::join(_lockerModule->GetUnlockedList(), " "));
    Log::Info("allRuzivevedoList count = {}", _ruzivevedoModule->GetAllRuzivevedo(false).Count());
}

// ---- tabs and boats

void UiCustomizationController::ResetUiOnStart() {
    ChangeCustType("Colors");
    PressCategory("Color");
    int32_t slot = _ruzivevedoModule->ActiveSubmarineIndex();
    bool isAtHome = !_ruzivevedoModule->IsSavedSubmarineExist(); // a boat of a base has no neighbours
    _changeBoatLeftBtn->Owner().SetActive(isAtHome && _ruzivevedoModule->GetPrevLoadedSlot(slot) != -1);
    _changeBoatRightBtn->Owner().SetActive(isAtHome && _ruzivevedoModule->GetNextLoadedSlot(slot) != -1);
}

void UiCustomizationController::NextSubmarine() {
    ResetVisualStateToEquiped();
    SharedLogicCommand::RuzivevedoModule::NextSubmarine();
    ResetUiOnStart();
}

void UiCustomizationController::PrevSubmarine() {
    ResetVisualStateToEquiped();
    SharedLogicCommand::RuzivevedoModule::PrevSubmarine();
    ResetUiOnStart();
}

void UiCustomizationController::ChangeCustType(const String& type) {
    bool paints = type == "Colors";
    if (!paints && type != "Decals") return;
    if (!paints) AddUnlockedDecals();
    SelectCustType(type);
    _categoriesCtx->Owner().SetActive(paints);
    const Colour white, grey(0.5f, 0.5f, 0.5f, 1);
    _customizationTypeCtx->ColorsLine->SetColour(paints ? white : grey);
    _customizationTypeCtx->DecalsLine->SetColour(paints ? grey : white);
    _noColorChoosedText->SetText(_localization->Get(paints ? "noColorsChoosed" : "noDecalChoosed"));
    _toEquipYouNeedText->SetText(_localization->Get(paints ? "NeedPaint" : "NeedDecal"));
}

void UiCustomizationController::SelectCustType(const String& type) {
    _selectedCustomizationType = type;
    UpdateStorage(false);
}

void UiCustomizationController::SelectCategory(const String& category) {
    _selectedCategory = category;
    UpdateStorage(false);
}

void UiCustomizationController::PressCategory(const String& category) {
    auto mark = [&](const Ref<engine::Image>& image, const char* own) {
        image->SetSprite(_spritesDatabase->GetSprite(category == own ? "customization_category_button_active"
                                                                     : "customization_category_button_inactive"));
    };
    mark(_categoriesCtx->ColorCatImg, "Color");
    mark(_categoriesCtx->CamouflageImg, "Camouflage");
    mark(_categoriesCtx->Cat3Img, "Event");
    mark(_categoriesCtx->Cat4Img, "Cat4");
    SelectCategory(category);
}

// ---- the list

void UiCustomizationController::AddUnlockedDecals() {
    for (const auto& [id, texture] : DecalsMap->DecalsMap)
        if (_lockerModule->GetUnlockedList().Contains(id) &&
            !_customizationModule->GetAvailableDecalsList().Contains(id))
            SharedLogicCommand::CustomizationModule::AddDecal(id);
}

bool UiCustomizationController::IsDecalCompatible(const SubmarineDef& boat, const SubmarineDecalsDef& decal) {
    auto allows = [](const String& only, std::string_view value) { return only.IsNullOrEmpty() || only == value; };
    return allows(decal.Faction, EnumText(boat.Faction)) && allows(decal.Country, boat.Country.View()) &&
           allows(decal.BoatType, EnumText(boat.BoatType)) && allows(decal.Boat, boat.Id.View());
}

String UiCustomizationController::EquippedId() const {
    return ShowsPaints() ? _customizationModule->GetEquipedColor() : _customizationModule->GetEquipedDecal();
}

Colour UiCustomizationController::TintOf(const String& colorId) const {
    bool isPlain = _customizationModule->GetColorDefById(colorId)->ColorType == "Color";
    return isPlain ? ColorMap->SolidColorMap.GetOr(colorId, Colour()) : Colour();
}

std::vector<ConsumableItemRenderData> UiCustomizationController::PaintItems() const {
    std::vector<ConsumableItemRenderData> items;
    for (const auto& [id, texture] : ColorMap->ColorsMap) {
        Ref<SubmarineColorsDef> paint = _customizationModule->GetColorDefById(id);
        if (_selectedCategory != "" && _selectedCategory != paint->ColorType) continue;
        items.push_back({.ItemId = id,
                         .Amount = _customizationModule->GetColorAmount(id),
                         .Icon = ColorMap->ColorIconMap.GetOr(id, nullptr),
                         .State = ConsumableItemState::Color,
                         .Rarity = paint->Rarity,
                         .Type = paint->ColorType});
    }
    return items;
}

std::vector<ConsumableItemRenderData> UiCustomizationController::DecalItems() const {
    std::vector<ConsumableItemRenderData> items;
    for (const String& id : _customizationModule->GetAvailableDecalsList()) {
        if (!DecalsMap->DecalIconMap.Has(id)) continue;
        Ref<SubmarineDecalsDef> decal = _customizationModule->GetDecalDefById(id);
        items.push_back({.ItemId = id,
                         .Icon = DecalsMap->DecalIconMap.At(id),
                         .Uncompatible = !IsDecalCompatible(*_customizationModule->GetActiveSubDef(), *decal),
                         .State = ConsumableItemState::Decal,
                         .Faction = decal->Faction == "East"   ? SubmarineFaction::East
                                    : decal->Faction == "West" ? SubmarineFaction::West
                                                               : SubmarineFaction::None});
    }
    return items;
}

// First the cell that takes off, then what the boat wears, what the player owns, and the rest.
void UiCustomizationController::UpdateStorage(bool dontChangeCurrentItem) {
    const String worn = EquippedId(), none = CustomizationModule::DEFAULT;
    std::vector<ConsumableItemRenderData> items = ShowsPaints() ? PaintItems() : DecalItems();
    std::ranges::stable_sort(items, {}, [&](const auto& item) {
        return item.ItemId == worn ? 0 : item.Amount > 0 ? 1 : 2;
    });
    if (worn != none && !items.empty())
        items.insert(
            items.begin(),
            {.ItemId = none, .Icon = ColorMap->DefaultCrossSprite, .State = ConsumableItemState::Color, .Type = none});
    for (ConsumableItemRenderData& item : items) {
        item.Loaded = item.ItemId == worn;
        item.SelectAction = [this](UiConsumableItem& cell) { OnSelectConsumableItem(cell); };
    }
    _content->Show(items);
    for (const ConsumableItemRenderData& item : items) _content->CellOf(item.ItemId)->SetIconColor(TintOf(item.ItemId));

    if (Ref<UiConsumableItem> cell = _content->CellOf(dontChangeCurrentItem ? _selectedConsumableId : worn))
        return OnSelectConsumableItem(*cell);
    ShowSelection(false);
    ResetVisualStateToEquiped();
}

void UiCustomizationController::ShowSelection(bool any) {
    _noColorChoosedText->Owner().SetActive(!any);
    _moduleInfoPanel->Owner().SetActive(any);
    _buttonInstall->Owner().SetActive(any);
    PricePanelCtx->Owner().SetActive(any && _selectedConsumableId != CustomizationModule::DEFAULT);
}

void UiCustomizationController::OnSelectConsumableItem(UiConsumableItem& item) {
    _selectedConsumableId = item.Data().ItemId;
    ShowSelection(true);
    _moduleInfoPanel->SetInfoModule(item, ColorMap, _iconShadow, _selectedCustomizationType);
    ShowsPaints() ? TryColor(_selectedConsumableId) : TryDecal(_selectedConsumableId);
    _content->SelectOnly(item);
    SetPrice(item);
    SetButtonState(item);
}

void UiCustomizationController::UpdateVisualState(const String& colorId, const String& decalId) {
    Ref<ShipBase> boat = _dock ? _dock->GetActiveShipBase() : nullptr;
    if (boat && boat->Owner().IsActiveInHierarchy()) boat->Find<CustomizationLoader>()->Load(colorId, decalId, false);
}

} // namespace Keldrath
