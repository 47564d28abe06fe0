/*
 * Runs the workshop screen: it keeps the selected line and the count of extra blueprints, and
 * passes both on to the panels. A try checks silver and blueprints, notes the gain and the chance,
 * and sends the command; the outcome comes back as an event that opens the chance panel.
 * isOpenChance spans that whole time, from the command to the closing of the panel, and holds back
 * further tries and pop-ups. After a success the waiting pop-ups are shown one by one, each
 * leading back to CheckChoosenPerk.
 */
#include "game/ui/hangar/workshop/UiWorkshopMenuController.h"

#include "game/ui/hangar/fleet/UiUnlockedPopup.h"
#include "game/ui/hangar/fleet/UiUnlockedSubmarinePopup.h"
#include "game/ui/hangar/hub/UITutorialLoaderButton.h"
#include "game/ui/hangar/panels/UiChoosePerkPanel.h"
#include "game/ui/hangar/panels/UiPerksPanel.h"
#include "game/ui/hangar/workshop/MessageBoxBuyBlueprintScreen.h"
#include "game/ui/hangar/workshop/UiBlueprintsPanel.h"
#include "game/ui/hangar/workshop/UiUpgradeButton.h"
#include "game/ui/hangar/workshop/UiUpgradeChancePanel.h"
#include "game/ui/hangar/workshop/UiUpgradeInfoPanel.h"
#include "game/ui/hangar/workshop/UiUpgradeSubmarineInfoPanel.h"
#include "game/ui/hangar/workshop/UiUpgradesPanel.h"
#include "game/ui/rewards/DiDuzeredaroDuzuvEvaredUdodiz.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/QuestTypes.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"

namespace Keldrath {

COMPONENT(UiWorkshopMenuController, FIELD(_submarineInfoPanel), FIELD(_upgradeInfoPanel), FIELD(_upgradeButton),
          FIELD(_upgradesPanel), FIELD(_blueprintsPanel), FIELD(_perksPanel), FIELD(_chancePanel), FIELD(_leftButton),
          FIELD(_rightButton), FIELD(_upChance), FIELD(_downChance), FIELD(_upInteractible), FIELD(_downInteractible),
          FIELD(_tutorialChance), HANDLER(OnSelectUpgradeItem), HANDLER(OnTryToUpgrade))

// ---- life

void UiWorkshopMenuController::OnCreated() {
    _upChance->OnClick.Subscribe(this, [this] { IncreaseUpgradeChance(); });
    _downChance->OnClick.Subscribe(this, &UiWorkshopMenuController::OnDownUpgradeChance);
    _leftButton->OnClick.Subscribe(this, [] { SharedLogicCommand::RuzivevedoModule::PrevSubmarine(); });
    _rightButton->OnClick.Subscribe(this, [] { SharedLogicCommand::RuzivevedoModule::NextSubmarine(); });

    // Serves two events with different arguments, hence the generic parameters. Nothing is lost by
    // skipping a redraw: CloseChance and OnEnabled redraw the lines themselves.
    auto redrawLines = [this](auto...) {
        if (!isOpenChance && Owner().IsActiveInHierarchy()) _upgradesPanel->SelectItem(_selectedType);
    };
    _moneyModule->OnChangeAmount.Subscribe(this, redrawLines);
    _blueprintModule->OnBlueprintAdded.Subscribe(this, redrawLines);
    _ruzivevedoModule->OnChangeSelectedSubmarineIndex.Subscribe(this, [this](int32_t) { OnChangeActiveSubmarine(); });
    _submarineUpgradesModule->OnFailedToUpgrade.Subscribe(this, [this](int32_t) { ShowChanceUpgradeWindow(false); });
    _submarineUpgradesModule->OnUpgradeSuccessed.Subscribe(this, [this](auto...) { OnUpgradeSucceeded(); });
    _perksModule->OnPerkChoosen.Subscribe(this, [this](auto...) { OnPerkChoosen(); });
    _lockerModule->OnLockerSubmarine.Subscribe(this, &UiWorkshopMenuController::OnUnlockSubmarine);
    _lockerModule->OnLockerUnlocked.Subscribe(this, &UiWorkshopMenuController::OnUnlockMedal);
}

// The line chosen on the last visit stays selected, but its extra blueprints go back to 0 through
// SelectUpgradeItem.
void UiWorkshopMenuController::OnEnabled() {
    SelectUpgradeItem(_selectedType);
    _perksPanel->UpdatePerks(_ruzivevedoModule->GetActiveSubmarine());
    CheckChoosenPerkSoon();
}

void UiWorkshopMenuController::OnDisabled() {
    // While the chance panel waits for the shop, it stays active and the flag stays set, so the
    // player finds it again on return. Otherwise both are cleared here, because a flag left set
    // would block OnTryToUpgrade.
    if (!isOpenChance || _chancePanel->WaitsForShop()) return;
    isOpenChance = false;
    _chancePanel->Owner().SetActive(false);
}

void UiWorkshopMenuController::OnChangeActiveSubmarine() {
    // A hidden screen needs no redraw, since OnEnabled reads the active boat afresh.
    if (!Owner().IsActiveInHierarchy()) return;
    CheckChoosenPerk();
    SelectUpgradeItem(_selectedType);
}

// ---- line and chance

void UiWorkshopMenuController::OnSelectUpgradeItem(const Ref<UiUpgradeItem>& item) {
    SelectUpgradeItem(item->BlueprintType);
}
// Switches the info panel alone. _selectedType stays as it was, so a try still goes to the line
// selected before.
void UiWorkshopMenuController::UpgradeInfo(SubmarineBlueprintType type) { _upgradeInfoPanel->SelectUpgrade(type); }

void UiWorkshopMenuController::SelectUpgradeItem(SubmarineBlueprintType type) {
    _selectedType = type;
    // Reset before the redraws below: the button and the info panel start from 0 extra blueprints,
    // and UpdateChanceButton reads this count.
    addBlueprintCount = 0;
    _upgradesPanel->SelectItem(type);
    _submarineInfoPanel->SelectUpgrade(type);
    _upgradeButton->SelectUpgrade(type, 0);
    _upgradeInfoPanel->SelectUpgrade(type);
    _blueprintsPanel->SelectUpgrade(type);
    CheckButtons();
    UpdateChanceButton();
}

void UiWorkshopMenuController::CheckButtons() {
    int32_t slot = _ruzivevedoModule->ActiveSubmarineIndex();
    bool isAtHome = !_ruzivevedoModule->IsSavedSubmarineExist(); // a boat of a base has no neighbours
    _leftButton->Owner().SetActive(isAtHome && _ruzivevedoModule->GetPrevLoadedSlot(slot) != -1);
    _rightButton->Owner().SetActive(isAtHome && _ruzivevedoModule->GetNextLoadedSlot(slot) != -1);
}

bool UiWorkshopMenuController::CanRaiseChance() const {
    // Extra blueprints stop at 0.99: a chance of 0.98 still takes one more, 0.99 does not. This
    // agrees with ShownChance, which shows 99 at most.
    return _submarineUpgradesModule->GetBlueprintChanceUpgrade(_selectedType, addBlueprintCount) <
           Decimal::Parse("0.99");
}

void UiWorkshopMenuController::UpdateChanceButton() {
    _upChance->SetInteractable(CanRaiseChance());
    _upInteractible->SetActive(!CanRaiseChance());
    _downChance->SetInteractable(addBlueprintCount > 0);
    _downInteractible->SetActive(addBlueprintCount == 0);
}

// Redraws just what depends on the count. SelectUpgradeItem would not do here, as it sets the
// count back to 0.
void UiWorkshopMenuController::SetExtraBlueprints(int count) {
    addBlueprintCount = count;
    _upgradeButton->UpdateInfo(count);
    _upgradeInfoPanel->UpdateChanceText(count);
    UpdateChanceButton();
}

bool UiWorkshopMenuController::IncreaseUpgradeChance() {
    if (!CanRaiseChance()) return false;
    SetExtraBlueprints(addBlueprintCount + 1);
    return true;
}

void UiWorkshopMenuController::OnDownUpgradeChance() {
    // Keeps the count from going below 0.
    if (addBlueprintCount > 0) SetExtraBlueprints(addBlueprintCount - 1);
}

// ---- the try

void UiWorkshopMenuController::OnTryToUpgrade() {
    // Stops a second press from starting another try before the first has been shown and closed.
    if (isOpenChance) return;
    int32_t slot = _ruzivevedoModule->ActiveSubmarineIndex();
    int tier = _ruzivevedoModule->GetSubmarineDef(_ruzivevedoModule->GetSubmarine(slot)->ItemId)->Tier;
    // Silver comes first, so a player short of both silver and blueprints hears about the silver.
    if (!_moneyModule->EnoughMoney(MoneyType::MoneyTypeIngame, _upgradeButton->MoneyPirce()))
        return MessageBoxBuyBlueprintScreen::ShowNotEnoughSilver();
    if (!_blueprintModule->SubmarineEnough(_selectedType, tier, _upgradeButton->NeedBlueprints()))
        return TryToBuyBlueprints(tier);
    // Both figures are read before the command, because a success raises the level and they would
    // then belong to the next one.
    propertyValue = _submarineUpgradesModule->GetSubmarineUpgradeDelta(_selectedType, slot);
    chance = static_cast<float>(_submarineUpgradesModule->GetBlueprintChanceUpgrade(_selectedType, addBlueprintCount));
    // Set before the command, as ShowChanceUpgradeWindow shows nothing without it, even if the
    // outcome arrives while the command still runs.
    isOpenChance = true;
    SharedLogicCommand::SubmarineUpgradesModule::TryUpgrade(_selectedType, slot, addBlueprintCount);
}

void UiWorkshopMenuController::TryToBuyBlueprints(int tier) {
    // The shop item is found by the boat's tier: tier 3 asks for "Materials_item_3". Without such
    // an item or a price for it, no box appears.
    Ref<PremiumShopItemDef> item =
        _definitions->PremiumShopItemDefDict.GetOr(Format("Materials_item_{}", tier), nullptr);
    Ref<PriceDef> price = item ? _premiumShopModule->GetItemIngamePrice(item) : nullptr;
    if (!price) return;
    auto describe = [&](const char* key) {
        return _localization->Format(key, {_localization->Get(Format("RomanNumeral{}", tier)),
                                           _localization->Get(EnumText(price->CurrencyType)),
                                           Format("{}", price->CurrencyAmount)});
    };
    MessageBoxBuyBlueprintDef box;
    box.Caption = _localization->Get("UpgradeNoBlueprints");
    box.Description = describe("UpgradeNoBlueprintsDescription1");
    box.Description2 = describe("UpgradeNoBlueprintsDescription2");
    box.ButtonALabel = _localization->Get("CANCEL");
    box.ButtonBLabel = _localization->Get("BuyBlueprints");
    box.Price = price;
    // The item and the price are captured by value, since the button is pressed after this method
    // has returned.
    box.ButtonBAction = Bound(this, [this, item, price] { BuyBlueprints(*item, price); });
    int amount = 0;
    // The box shows one total over all rewards of the item: rewards of 10 and 5 show as 15.
    for (const Ref<ChestsRewardDef>& reward : _premiumShopModule->GetRewards(item->Id)) amount += reward->Amount;
    MessageBoxBuyBlueprintScreen::Show(box, nullptr)->SetAmount(amount);
}

void UiWorkshopMenuController::BuyBlueprints(const PremiumShopItemDef& item, const Ref<PriceDef>& price) {
    // Checked when the button is pressed and not when the box opens, as the balance may change in
    // between.
    if (!_moneyModule->EnoughMoney(price)) return static_cast<void>(MessageBoxScreen::ShowNotEnoughMoney(*price));
    auto rewards = SharedLogicCommand::SubmarinePremiumShopModule::BuyPremiumItemForHard(item.Id);
    _gui->Show<DiDuzeredaroDuzuvEvaredUdodiz>(GuiScreenType::Dialog)->SetDataBlueprints(rewards);
}

void UiWorkshopMenuController::OnLevelUpPerks(const Ref<SubmarineItem>& item, int level) {
    SharedLogicCommand::PerksModule::LevelUp(item, level);
}

void UiWorkshopMenuController::OnUpgradeSucceeded() {
    // Perks are levelled here and not on closing the panel, so they get their level even if the
    // screen was left and no panel opens.
    OnLevelUpPerks(_ruzivevedoModule->GetActiveSubmarine(),
                   _submarineUpgradesModule->SubmarineLevel(_ruzivevedoModule->ActiveSubmarineIndex()));
    ShowChanceUpgradeWindow(true);
}

void UiWorkshopMenuController::ShowChanceUpgradeWindow(bool success) {
    // Counted before the check below, so a try counts for the quests even when its outcome is not
    // shown.
    SharedLogicCommand::QuestModule::IncrementQuestByTypeSL(SubmarineQuestType::ROULLETE_PLAY, 1);
    SharedLogicCommand::QuestModule::IncrementQuestByTypeSL(
        success ? SubmarineQuestType::ROULLETE_WIN : SubmarineQuestType::ROULLETE_LOSE, 1);
    if (!isOpenChance) return; // the screen was left meanwhile
    _chancePanel->Owner().SetActive(true);
    _chancePanel->SetData(_selectedType, success, propertyValue, chance, addBlueprintCount);
    _chancePanel->OnClose = [this, success] { CloseChance(success); };
}

// The flag is cleared first, for CheckChoosenPerk opens no pop-up and OnTryToUpgrade refuses while
// it is set. The full redraw at the end shows the new level and drops the extra blueprints.
void UiWorkshopMenuController::CloseChance(bool success) {
    isOpenChance = false;
    _chancePanel->Owner().SetActive(false);
    if (success)
        CheckChoosenPerkSoon();
    else if (!_tutorialModule->IsTutorialCompleted(TutorialType::upgrades_chance_tutorial))
        _tutorialChance->LoadTutorial();
    SelectUpgradeItem(_selectedType);
}

// ---- what a new level brings

// Shows the next pop-up that waits. Dialogs blur the last picture, which should be one of the workshop and not of the
// pop-up before. If that one led to another screen, the rest wait for the player's return.
void UiWorkshopMenuController::CheckChoosenPerkSoon() {
    CallLater(0.1f, [this] {
        // The screen may be left during the delay; OnEnabled then asks again on return.
        if (Owner().IsActiveInHierarchy()) CheckChoosenPerk();
    });
}

void UiWorkshopMenuController::CheckChoosenPerk() {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    _perksPanel->UpdatePerks(boat);
    // The perks are redrawn in any case, but no pop-up opens over the chance panel or a perk
    // choice already showing. CloseChance after a success, or OnPerkChoosen, looks again later.
    if (isOpenChance || _gui->IsScreenActive<UiChoosePerkPanel>()) return;
    List<String> perks = _perksModule->PerksToChoose(boat->SerialId);
    // Boats get their turn when no perk is left to choose, and medals when no boat is left.
    if (perks.IsNullOrEmpty()) return CheckUnlockSubmarine();
    _gui->Show<UiChoosePerkPanel>(GuiScreenType::Dialog)->SetData(boat->SerialId, perks);
}

void UiWorkshopMenuController::OnPerkChoosen() {
    SelectUpgradeItem(_selectedType);
    CheckChoosenPerkSoon();
}

void UiWorkshopMenuController::CheckUnlockSubmarine() {
    // Those bought meanwhile, for the dock or a base, are no news.
    for (const Ref<SubmarineItem>& boat : _ruzivevedoModule->GetWholeFleet()) unlockRuzivevedo.Remove(boat->ItemId);
    if (unlockRuzivevedo.IsNullOrEmpty()) return CheckUnlockMedal();
    String id = unlockRuzivevedo.First();
    // Taken off the list before the pop-up shows, so that the look after closing finds the next
    // one. With two boats and a medal waiting, the player sees boat, boat, medal.
    unlockRuzivevedo.RemoveAt(0);
    _gui->Show<UiUnlockedSubmarinePopup>(GuiScreenType::Dialog)
        ->SetData(id, Bound(this, [this] { CheckChoosenPerkSoon(); }), false);
}

void UiWorkshopMenuController::CheckUnlockMedal() {
    if (unlockMedal.IsNullOrEmpty()) return;
    String id = unlockMedal.First();
    unlockMedal.RemoveAt(0);
    // Closing leads back to the start of the chain, so a perk that became available meanwhile
    // comes before the next medal.
    _gui->Show<UiUnlockedPopup>(GuiScreenType::Dialog)->SetData(id, Bound(this, [this] { CheckChoosenPerkSoon(); }));
}

void UiWorkshopMenuController::OnUnlockSubmarine(String id) {
    // Just queues the boat, once per id; the next CheckChoosenPerk that gets this far shows it.
    if (!unlockRuzivevedo.Contains(id)) unlockRuzivevedo.Add(id);
}

void UiWorkshopMenuController::OnUnlockMedal(String id) {
    // An id of the Submarine locker type counts as a medal when no boat is defined under it. This
    // keeps boats out of the medal list.
    bool isMedal = _lockerModule->IsLockerType(id, LockerType::Submarine) && !_definitions->SubmarineDefDict.Has(id);
    if (isMedal && !unlockMedal.Contains(id)) unlockMedal.Add(id);
}

} // namespace Keldrath
