#include "game/ui/boxes/UiRouletteScreen.h"

#include "game/analytics/AdsManager.h"
#include "game/core/FormatTime.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/boxes/BoxOffers.h"
#include "game/ui/boxes/UiRoulettePackResultScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/RouletteEventsModule.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"
#include "sharedlogic/tables/Definitions.h"

using namespace engine;
using BoxOffers::PACK_OF_BOXES_AMOUNT;

COMPONENT(UiRouletteScreen, FIELD(_chestContainer), FIELD(_rouletteContainer), FIELD(_pirateBoxItem), FIELD(_shop),
          FIELD(_roulette), FIELD(_keys), HANDLER(OpenKeysShop), HANDLER(GetChestDebug),
          HANDLER(ShowInterstitionalDebug))

void UiRouletteScreen::OnCreated() {
    _premiumShop->OnPurchase.Subscribe(this, [this](auto&&...) { UpdateButtons(); });
}

void UiRouletteScreen::OnStarted() {
    _roulette = UiRouletteMechanic::Instantiate(_roulette, *_rouletteContainer);
    _roulette->OnClose.Subscribe(this, &UiRouletteScreen::BackToChestsTab);
    _roulette->OnReroll.Subscribe(this, &UiRouletteScreen::Reroll);
    _roulette->OnMultiReroll.Subscribe(this, &UiRouletteScreen::OpenPackOfBoxes);
    _roulette->OnSetState.Subscribe(
        this, [this](ChestShopState state) { _shop->SetActive(state == ChestShopState::ChestsTab); });
    BackToChestsTab();
    GenerateChests();
    OnKeysChanged();
    BoxOffers::SetClick(*_keys, [this] { OpenKeysShop(); });
    _rouletteModule->OnKeysChanged.Subscribe(this, [this] { OnKeysChanged(); });
}

// ---- the cards

const List<Ref<PirateBoxChestDef>>& UiRouletteScreen::GetBoxes() const { return _definitions->PirateBoxChestDefs; }

void UiRouletteScreen::GenerateChests() {
    for (const Ref<PirateBoxChestDef>& box : GetBoxes()) {
        if (box->Id.Contains("ultra")) continue;
        Ref<UiRouletteBoxItem> card =
            _pirateBoxItem->Copy({.parent = &_chestContainer->Owner()})->Find<UiRouletteBoxItem>();
        card->Owner().SetName(box->Id);
        card->Initialize(box, _adsManager->IsReady("rewardedVideo"));
        card->BoxBuyClicked.Subscribe(this, &UiRouletteScreen::OnBoxBuyClicked);
        card->BoxForFreeClicked.Subscribe(this, &UiRouletteScreen::OnFreeBoxClicked);
        allBox.push_back(card);
    }
}

bool UiRouletteScreen::HaveMoneyForCost(int32_t costKeys) const { return _rouletteModule->Keys() >= costKeys; }

void UiRouletteScreen::UpdateButtons() {
    for (const Ref<UiRouletteBoxItem>& card : allBox) card->SetViewButton(HaveMoneyForCost(card->Box()->CostKeys));
}

void UiRouletteScreen::OnKeysChanged() {
    _keys->SetPrice(MoneyType::MoneyTypeKeys, _rouletteModule->Keys());
    UpdateButtons();
}

void UiRouletteScreen::OpenKeysShop() { BoxOffers::OpenKeysShop(); }

// ---- one box

Ref<PirateBoxResult> UiRouletteScreen::OpenRouletteBox(const String& boxId, bool free) {
    Ref<PirateBoxResult> result = SharedLogicCommand::RouletteModule::OpenBox(boxId, free);
    if (!result) return nullptr;
    BoxOffers::CountOpening();
    UpdateButtons();
    return result;
}

void UiRouletteScreen::OpenBox(const Ref<PirateBoxChestDef>& box, bool free) {
    Ref<PirateBoxResult> result = OpenRouletteBox(box->Id, free);
    if (!result) return;
    if (free) SharedLogicCommand::RouletteEventsModule::SetAdsTimeStamp();
    _lastBox = box;
    Play(result, box->Id, free ? "Free" : "Shop");
}

void UiRouletteScreen::Play(const Ref<PirateBoxResult>& result, const String& boxId, const String& source) {
    bool isSingle = result->RewardIndices.Count() <= 1;
    auto done = [this, isSingle] {
        if (!isSingle) return BackToChestsTab();
        _roulette->SetState(ChestShopState::ScrollTab);
        OfferMore();
    };
    _roulette->Open(result, boxId, source, {.waitsForNext = true, .onDone = done});
}

void UiRouletteScreen::OfferMore() {
    if (!_lastBox) return;
    int32_t one = _lastBox->CostKeys, pack = one * PACK_OF_BOXES_AMOUNT;
    _roulette->SetRerollButtonView(one, false, HaveMoneyForCost(one));
    _roulette->SetRerollButtonView(pack, true, HaveMoneyForCost(pack));
}

void UiRouletteScreen::OnFreeBoxClicked(const Ref<PirateBoxChestDef>& box) {
    if (_adsManager->IsReady("freeChest"))
        _adsManager->ShowAd(Bound(this, [this, box] { OnAdsShown(box); }), "freeChest");
}

// By the present time: the module's own clock stands at the last command, which may be hours old.
void UiRouletteScreen::OnAdsShown(const Ref<PirateBoxChestDef>& box) {
    TimeSpan left = _rouletteEventsModule->GetAdsCooldown(_sharedTime->Now());
    if (left > TimeSpan()) return Log::Warning("In ads cooldown {}", FormatTime::Format(left));
    OpenBox(box, true);
}

// ---- ten at once

void UiRouletteScreen::OpenPackOfBoxes() {
    if (!HaveMoneyForCost(_lastBox->CostKeys * PACK_OF_BOXES_AMOUNT)) return BankOpenKeyPacks();
    List<Ref<ChestsRewardDef>> rewards;
    int32_t bonus = 0;
    for (int i = 0; i < PACK_OF_BOXES_AMOUNT; i++) {
        Ref<PirateBoxResult> result = OpenRouletteBox(_lastBox->Id, false);
        if (!result) continue;
        bonus += result->BonusSoft;
        for (int index : result->RewardIndices) rewards.Add(result->PossibleRewards[index]);
    }
    OpenPackResultScreen(rewards, bonus);
    BackToChestsTab();
}

void UiRouletteScreen::OpenPackResultScreen(const List<Ref<ChestsRewardDef>>& rewards, int32_t bonus) {
    _gui->Close<UiRoulettePackResultScreen>();
    _gui->Show<UiRoulettePackResultScreen>(GuiScreenType::Dialog)
        ->SetData(rewards, bonus, _lastBox->CostKeys * PACK_OF_BOXES_AMOUNT,
                  Bound(this, [this] { OpenPackOfBoxes(); }));
}

void UiRouletteScreen::BankOpenKeyPacks() { BoxOffers::Tell("KeyStore", "KeyStoreDescription"); }

// ---- for developers

void UiRouletteScreen::GetChestDebug() {
    constexpr const char* Box = "first_campaign_common_box";
    if (auto result = SharedLogicCommand::SubmarineRouletteModule::OpenBoxQuest(Box)) Play(result, Box, "Level UP");
}

void UiRouletteScreen::ShowInterstitionalDebug() { _adsManager->DebugInterstishional(); }
