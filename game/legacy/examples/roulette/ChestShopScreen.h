// The roulette's own box shop, which its example shows and from which a game may derive one: box cards, the bar that
// leads to the ultra box, and the season's countdown. This game has UiRouletteScreen instead.
#pragma once

#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/Gui.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/boxes/UiRouletteMechanic.h"
#include "sharedlogic/tables/RewardDefs.h"

class RouletteDefinitionsContainer;
class RouletteEventsModule;
class RouletteModule;

class ChestShopScreen : public engine::Behaviour {
public:
    void OpenMegaChest();
    void Reroll() { OpenBox(_lastBox, false); }
    void OpenPackOfBoxes();
    void OnContinue(); // the next button; the box's other rewards then follow by themselves
    void BackToChestsTab() { SetState(ChestShopState::ChestsTab); }
    virtual void OpenKeysShop();
    virtual void OnBack();

protected:
    void OnStarted() override;

    virtual const List<Ref<PirateBoxChestDef>>& GetBoxes() const;
    virtual Ref<PirateBoxChestDef> GetUltraBox() const; // may be none
    virtual void GenerateChests();
    virtual void OnFreeBoxClicked(const Ref<PirateBoxChestDef>& box);
    virtual void OpenBox(const Ref<PirateBoxChestDef>& box, bool free);
    virtual Ref<PirateBoxResult> OpenRouletteBox(const String& boxId, bool free); // none: refused
    virtual void OnScrollFinished(bool isMulti);                                  // a reward shows
    virtual void OpenPackResultScreen(const List<Ref<ChestsRewardDef>>& rewards, int32_t bonus);
    virtual void SetState(ChestShopState state);
    virtual void StartUltraBoxSeason();
    virtual void StartAdsCooldown();
    virtual void BankOpenKeyPacks(const String& type);

    // For a derived shop.
    virtual void TogglePlayerPanel(bool /*on*/) {}
    virtual void ShowBuyEffect(const String& /*name*/, const String& /*description*/,
                               const Ref<engine::Sprite>& /*icon*/, Colour /*iconColor*/) {}

    bool HaveMoneyForCost(int32_t cost) const;

private:
    void OnBoxBuyClicked(const Ref<PirateBoxChestDef>& box) { OpenBox(box, false); }
    engine::Routine FitButtonsToCards();
    void ShowKeys();
    engine::Routine DrawFirstProgress();
    void UpdateProgressBar();
    void SetMegaChest(bool on) { _megaChestButton->Owner().SetActive(on); }
    engine::Routine KeepSeason();
    void UpdateMessage();

    Ref<engine::UiTransform> _currentProgress, _progressBarBG, _chestContainer, _buttonsBlock;
    Ref<engine::Text> _seasonRemainTime, _keysText, _rerollSingleCost, _rerollMultiCost;
    Ref<engine::Button> _megaChestButton;
    Ref<engine::Button> _backButton; // optional
    Ref<engine::Object> _header, _description, _nextButton;
    Ref<engine::Object> _pirateBoxItem; // the cards' template
    Ref<UiRouletteMechanic> _roulette;  // its template, until the screen has started
    Ref<engine::Transform> _rouletteContainer;

    Ref<PirateBoxChestDef> _lastBox;
    bool _continue = false;

    Service<Gui> _gui;
    Service<RouletteModule> _rouletteModule;
    Service<RouletteEventsModule> _rouletteEventsModule;
    Service<RouletteDefinitionsContainer> _exampleDefinitions;
    Service<SharedTime> _sharedTime;
};
