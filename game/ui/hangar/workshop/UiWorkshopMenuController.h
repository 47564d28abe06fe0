// The workshop: raises the four upgrade lines of the active boat for silver and blueprints, by chance. What a new level
// brings comes one pop-up at a time: the choice of a perk, then boats, then medals.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "game/kit/framework/UiMenuBaseController.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/tables/Definitions.h"

class BlueprintModule;
class LockerModule;
class MoneyModule;
class PerksModule;
class RuzivevedoModule;
class SubmarinePremiumShopModule;
class SubmarineUpgradesModule;
class TutorialModule;

namespace Keldrath {

class UiBlueprintsPanel;
class UiPerksPanel;
class UITutorialLoaderButton;
class UiUpgradeButton;
class UiUpgradeChancePanel;
class UiUpgradeInfoPanel;
class UiUpgradeItem;
class UiUpgradesPanel;
class UiUpgradeSubmarineInfoPanel;

class UiWorkshopMenuController : public UiMenuBaseController {
public:
    void SelectUpgradeItem(SubmarineBlueprintType type);
    void OnSelectUpgradeItem(const Ref<UiUpgradeItem>& item);
    void UpgradeInfo(SubmarineBlueprintType type);
    bool IncreaseUpgradeChance(); // by one more blueprint; false when it is as good as it gets
    void OnDownUpgradeChance();
    void OnTryToUpgrade();
    void OnLevelUpPerks(const Ref<SubmarineItem>& item, int level);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void CheckButtons();
    bool CanRaiseChance() const;
    void SetExtraBlueprints(int count);
    void UpdateChanceButton();
    void TryToBuyBlueprints(int tier);
    void BuyBlueprints(const PremiumShopItemDef& item, const Ref<PriceDef>& price);
    void OnUpgradeSucceeded();
    void ShowChanceUpgradeWindow(bool success);
    void CloseChance(bool success);
    void OnChangeActiveSubmarine();
    void CheckChoosenPerkSoon();
    void CheckChoosenPerk();
    void OnPerkChoosen();
    void CheckUnlockSubmarine();
    void CheckUnlockMedal();
    void OnUnlockSubmarine(String id);
    void OnUnlockMedal(String id);

    Ref<UiUpgradeSubmarineInfoPanel> _submarineInfoPanel;
    Ref<UiUpgradeInfoPanel> _upgradeInfoPanel;
    Ref<UiUpgradeButton> _upgradeButton;
    Ref<UiUpgradesPanel> _upgradesPanel;
    Ref<UiBlueprintsPanel> _blueprintsPanel;
    Ref<UiPerksPanel> _perksPanel;
    Ref<UiUpgradeChancePanel> _chancePanel;
    Ref<engine::Button> _leftButton, _rightButton, _upChance, _downChance;
    Ref<engine::Object> _upInteractible, _downInteractible; // lie over a chance button that cannot be used
    Ref<UITutorialLoaderButton> _tutorialChance;

    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<LockerModule> _lockerModule;
    Service<SubmarineUpgradesModule> _submarineUpgradesModule;
    Service<MoneyModule> _moneyModule;
    Service<BlueprintModule> _blueprintModule;
    Service<Definitions> _definitions;
    Service<PerksModule> _perksModule;
    Service<TutorialModule> _tutorialModule;
    Service<ILocalization> _localization;
    Service<SubmarinePremiumShopModule> _premiumShopModule;

    bool isOpenChance = false;
    SubmarineBlueprintType _selectedType = SubmarineBlueprintType::Hull;
    int addBlueprintCount = 0;
    float propertyValue = 0, chance = 0;        // of the last try
    List<String> unlockRuzivevedo, unlockMedal; // boats and medals that wait for their pop-up
};

} // namespace Keldrath
