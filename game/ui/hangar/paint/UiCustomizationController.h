// The paint screen: paints and decals for the active boat. Whatever is selected is tried on the boat in the dock at
// once; what it really wears comes back when the screen closes. Paint is used up and costs silver, a decal costs gold.
//
// The source is in two files: the lists with trying on, and prices with purchases.
#pragma once

#include "game/battle/vessels/ColorMap.h"
#include "game/kit/framework/UiMenuBaseController.h"
#include "game/ui/hangar/equipment/ItemGrid.h"
#include "game/ui/hangar/paint/CustomizationCtx.h"
#include "game/ui/hangar/paint/PaintPrices.h"

class CustomizationModule;
class LockerModule;
class MoneyModule;
class RuzivevedoModule;
class SubmarineCustomizationBehaviour;
class VeridirozOzovodedAvizuz;

namespace Keldrath {

class UIColorButton;
class UiModuleInfoPanel;

class UiCustomizationController : public UiMenuBaseController {
public:
    void ChangeCustType(const String& type);     // "Colors" or "Decals", with all that belongs to the tab
    void SelectCustType(const String& type);     // the list alone
    void SelectCategory(const String& category); // a paint's ColorType; empty for all
    void NextSubmarine();
    void PrevSubmarine();

    static bool IsDecalCompatible(const SubmarineDef& boat, const SubmarineDecalsDef& decal);

protected:
    void OnCreated() override;
    void OnEnabled() override { ResetUiOnStart(); }
    void OnDisabled() override { ResetVisualStateToEquiped(); }

private:
    // ---- lists and trying on
    void ResetUiOnStart();
    void PressCategory(const String& category);
    void AddUnlockedDecals();
    bool ShowsPaints() const { return _selectedCustomizationType == "Colors"; }
    String EquippedId() const; // on this tab
    std::vector<ConsumableItemRenderData> PaintItems() const;
    std::vector<ConsumableItemRenderData> DecalItems() const;
    Colour TintOf(const String& colorId) const;
    void UpdateStorage(bool dontChangeCurrentItem);
    void OnSelectConsumableItem(UiConsumableItem& item);
    void ShowSelection(bool any);
    void TryColor(const String& colorId) { UpdateVisualState(colorId, nullptr); }
    void TryDecal(const String& decalId) { UpdateVisualState(nullptr, decalId); }
    void ResetVisualStateToEquiped() { UpdateVisualState(nullptr, nullptr); }
    void UpdateVisualState(const String& colorId, const String& decalId); // null: what the boat wears

    // ---- prices and purchases
    PaintPrices Prices() const; // of the selected item
    void SetPrice(const UiConsumableItem& item);
    void SetButtonState(const UiConsumableItem& item);
    void TryToUpgradeColor();
    void OfferMissingPaint(int colorPrice);
    void BuyColorForGold(const Ref<PriceDef>& price, int colorPrice);
    void TryToUpgradeDecal();
    void RemoveColor(const String& boatId);
    void RemoveDecal(const String& boatId);
    void RefreshSelectedItem();
    void Confirm(
        const String& question, std::function<void()> yes, std::function<void()> no = [] {});

    Ref<Keldrath::PricePanelCtx> PricePanelCtx;
    Ref<CategoriesCtx> _categoriesCtx;
    Ref<CustomizationTypeCtx> _customizationTypeCtx;
    Ref<UiModuleInfoPanel> _moduleInfoPanel;
    Ref<ItemGrid> _content;
    Ref<engine::Image> _iconShadow;
    Ref<engine::Button> _changeBoatRightBtn, _changeBoatLeftBtn, _buttonInstall;
    Ref<UIColorButton> _uiColorButtonInstall;
    Ref<engine::Text> _noColorChoosedText, _toEquipYouNeedText;

    Ref<::ColorMap> ColorMap = ::ColorMap::Get();
    Ref<DecalMap> DecalsMap = DecalMap::Get();
    Service<CustomizationModule> _customizationModule;
    Service<SubmarineCustomizationBehaviour> _dock;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<MoneyModule> _moneyModule;
    Service<ILocalization> _localization;
    Service<SpritesDatabase> _spritesDatabase;
    Service<VeridirozOzovodedAvizuz> _settings;
    Service<LockerModule> _lockerModule;

    String _selectedConsumableId = "", _selectedCategory = "", _selectedCustomizationType = "Colors";
    InstallButtonState ButtonState = InstallButtonState::Install;
};

} // namespace Keldrath
