// The boxes that keys open, as cards. Each opening is one command that charges and grants everything; the screen then
// only plays its result on the roulette, or for ten at once shows them side by side.
#pragma once

#include "game/ui/boxes/UiRouletteBoxItem.h"
#include "game/ui/boxes/UiSubmarineRouletteMechanic.h"

class Definitions;
class SubmarinePremiumShopModule;
class SubmarineRouletteModule;
namespace Keldrath {
class AdsManager;
}

class UiRouletteScreen : public engine::Behaviour {
public:
    void OpenBox(const Ref<PirateBoxChestDef>& box, bool free);
    void Reroll() { OpenBox(_lastBox, false); }
    void OpenPackOfBoxes();
    void BackToChestsTab() { _roulette->SetState(ChestShopState::ChestsTab); }
    void OpenKeysShop();
    const List<Ref<PirateBoxChestDef>>& GetBoxes() const;

    // For developers.
    void GetChestDebug();
    void ShowInterstitionalDebug();

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void GenerateChests();
    void UpdateButtons();
    void OnKeysChanged();
    bool HaveMoneyForCost(int32_t costKeys) const;
    void OnBoxBuyClicked(const Ref<PirateBoxChestDef>& box) { OpenBox(box, false); }
    void OnFreeBoxClicked(const Ref<PirateBoxChestDef>& box);
    void OnAdsShown(const Ref<PirateBoxChestDef>& box);
    Ref<PirateBoxResult> OpenRouletteBox(const String& boxId, bool free); // none: refused
    void Play(const Ref<PirateBoxResult>& result, const String& boxId, const String& source);
    void OfferMore();
    void OpenPackResultScreen(const List<Ref<ChestsRewardDef>>& rewards, int32_t bonus);
    void BankOpenKeyPacks();

    Ref<engine::Transform> _chestContainer, _rouletteContainer;
    Ref<engine::Object> _pirateBoxItem; // the cards' template
    Ref<engine::Object> _shop;          // all but the roulette
    Ref<UiSubmarineRouletteMechanic> _roulette;
    Ref<Keldrath::UIColorButtonPrice> _keys;
    std::vector<Ref<UiRouletteBoxItem>> allBox;
    Ref<PirateBoxChestDef> _lastBox;

    Service<SubmarineRouletteModule> _rouletteModule;
    Service<RouletteEventsModule> _rouletteEventsModule;
    Service<SubmarinePremiumShopModule> _premiumShop;
    Service<Definitions> _definitions;
    Service<Keldrath::AdsManager> _adsManager;
    Service<SharedTime> _sharedTime;
    Service<Gui> _gui;
};
