/*
 * Runs the box shop: cards for the ordinary boxes, a roulette that plays what a box gave, and a
 * bar that leads to the ultra box. A click on a card opens the box by command, and the result goes
 * to the roulette, whose callbacks move the screen to its next state. SetState decides which parts
 * are visible. _lastBox remembers what was opened, for the prices and for opening a whole pack.
 * The keys and the bar follow the module's events, and a routine keeps the season's time.
 */
#include "game/legacy/examples/roulette/ChestShopScreen.h"

#include "game/core/FormatTime.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/legacy/examples/roulette/PirateBoxShopItem.h"
#include "game/legacy/examples/roulette/RouletteExample.h"
#include "game/ui/boxes/BoxOffers.h"
#include "game/ui/boxes/UiRoulettePackResultScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/RouletteEventsModule.h"
#include "sharedlogic/modules/RouletteModule.h"

using BoxOffers::PACK_OF_BOXES_AMOUNT;

COMPONENT(ChestShopScreen, FIELD(_currentProgress), FIELD(_progressBarBG), FIELD(_seasonRemainTime),
          FIELD(_megaChestButton), FIELD(_keysText), FIELD(_header), FIELD(_description), FIELD(_chestContainer),
          FIELD(_buttonsBlock), FIELD(_nextButton), FIELD(_pirateBoxItem), FIELD(_rerollSingleCost),
          FIELD(_rerollMultiCost), FIELD(_backButton), FIELD(_roulette), FIELD(_rouletteContainer),
          HANDLER(OpenMegaChest), HANDLER(Reroll), HANDLER(OpenPackOfBoxes), HANDLER(OnContinue), HANDLER(OpenKeysShop),
          HANDLER(OnBack))

void ChestShopScreen::OnStarted() {
    // The field holds the prefab until here and the live copy from now on, so the subscriptions
    // below must come after this line.
    _roulette = UiRouletteMechanic::Instantiate(_roulette, *_rouletteContainer);
    _roulette->OnClose.Subscribe(this, &ChestShopScreen::BackToChestsTab);
    _roulette->OnReroll.Subscribe(this, &ChestShopScreen::Reroll);
    _roulette->OnMultiReroll.Subscribe(this, &ChestShopScreen::OpenPackOfBoxes);
    BackToChestsTab();
    GenerateChests();
    ShowKeys();
    StartRoutine(DrawFirstProgress());
    _rouletteModule->OnKeysChanged.Subscribe(this, [this] { ShowKeys(); });
    _rouletteModule->OnProgressChanged.Subscribe(this, [this] { UpdateProgressBar(); });
    StartRoutine(KeepSeason());
}

void ChestShopScreen::OnBack() {
    _gui->GoBack();
    _gui->Close(*this);
}

// ChestsTab shows the cards, Rolling hides everything but the roulette's own parts, and ScrollTab
// shows the buttons that offer another box or a pack. The back button is gone while the roulette
// rolls.
void ChestShopScreen::SetState(ChestShopState state) {
    bool isRolling = state == ChestShopState::Rolling, offersMore = state == ChestShopState::ScrollTab;
    _roulette->SetState(state);
    TogglePlayerPanel(!isRolling);
    _header->SetActive(!isRolling);
    _description->SetActive(!isRolling);
    _chestContainer->Owner().SetActive(state == ChestShopState::ChestsTab);
    _buttonsBlock->Owner().SetActive(offersMore);
    Keldrath::Show(_backButton, !isRolling);
    // The prices below come from _lastBox, so ScrollTab may be entered only after a box has been
    // opened. A box of 30 keys shows 30 and, with ten to a pack, 300.
    if (!offersMore) return;
    for (auto [cost, boxes] : {std::pair{_rerollSingleCost, 1}, {_rerollMultiCost, PACK_OF_BOXES_AMOUNT}}) {
        cost->SetText(Format("{}", _lastBox->CostKeys * boxes));
        cost->SetColour({1, 0, 1});
    }
}

// ---- cards and keys

static bool IsUltraBox(const Ref<PirateBoxChestDef>& box) { return box->Id.Contains("ultra"); }

const List<Ref<PirateBoxChestDef>>& ChestShopScreen::GetBoxes() const {
    return _exampleDefinitions->SharedLogicDefs->PirateBoxChestDefs;
}

// Gives null when the table has no box with "ultra" in its id, so callers must check.
Ref<PirateBoxChestDef> ChestShopScreen::GetUltraBox() const { return GetBoxes().Find(IsUltraBox); }

void ChestShopScreen::GenerateChests() {
    for (const Ref<PirateBoxChestDef>& box : GetBoxes()) {
        // The ultra box gets no card, because it is opened from the progress bar's button.
        if (IsUltraBox(box)) continue;
        Ref<engine::Object> copy = _pirateBoxItem->Copy({.parent = &_chestContainer->Owner()});
        copy->SetName(box->Id);
        copy->SetActive(true);
        auto card = copy->Find<PirateBoxShopItem>();
        card->Initialize(box, true);
        card->BoxBuyClicked.Subscribe(this, &ChestShopScreen::OnBoxBuyClicked);
        card->BoxForFreeClicked.Subscribe(this, &ChestShopScreen::OnFreeBoxClicked);
    }
    // The template is hidden after the copies are made; each copy has been switched on for itself.
    _pirateBoxItem->SetActive(false);
    StartRoutine(FitButtonsToCards());
}

engine::Routine ChestShopScreen::FitButtonsToCards() {
    // The container has its width only after the new cards have been laid out.
    co_await engine::EndOfFrame();
    _buttonsBlock->SetWidth(_chestContainer->Width());
}

// Having exactly the cost is enough.
bool ChestShopScreen::HaveMoneyForCost(int32_t cost) const { return _rouletteModule->Keys() >= cost; }

void ChestShopScreen::ShowKeys() { _keysText->SetText(Format("{}", _rouletteModule->Keys())); }

void ChestShopScreen::OpenKeysShop() {
    Log::Info("Here should be info about buying keys");
    SharedLogicCommand::RouletteModule::AddKeys(500, nullptr, nullptr);
}

void ChestShopScreen::BankOpenKeyPacks(const String&) { Log::Info("IMPLEMENT SHOW STORE"); }

// ---- one box

Ref<PirateBoxResult> ChestShopScreen::OpenRouletteBox(const String& boxId, bool free) {
    return SharedLogicCommand::RouletteModule::OpenBox(boxId, free);
}

void ChestShopScreen::OpenBox(const Ref<PirateBoxChestDef>& box, bool free) {
    Ref<PirateBoxResult> result = OpenRouletteBox(box->Id, free);
    // Without a result nothing has changed yet, so the screen stays in its present state.
    if (!result) return;
    // This must be set before the roulette ends, since ScrollTab reads its prices from it.
    _lastBox = box;
    _continue = false;
    SetState(ChestShopState::Rolling);
    // A box with several rewards returns to the cards when it is done, while one with a single
    // reward goes on to the offer of another.
    bool isMulti = result->RewardIndices.Count() > 1;
    auto done = [this, isMulti] { SetState(isMulti ? ChestShopState::ChestsTab : ChestShopState::ScrollTab); };
    _roulette->Play(result,
                    {.waitsForNext = true, .onReward = [this, isMulti] { OnScrollFinished(isMulti); }, .onDone = done});
}

// Called for each reward the roulette has shown. The next button appears only for a box with
// several rewards, and only until it has been pressed once.
void ChestShopScreen::OnScrollFinished(bool isMulti) {
    if (_continue)
        _roulette->OnContinue();
    else
        _nextButton->SetActive(isMulti);
}

void ChestShopScreen::OnContinue() {
    // The flag stays set until the next box is opened, so one press runs through all that is left.
    // Of three rewards, a press after the first lets the second and third pass without the button.
    _continue = true;
    _nextButton->SetActive(false);
    _roulette->OnContinue();
}

void ChestShopScreen::OnFreeBoxClicked(const Ref<PirateBoxChestDef>& box) {
    Log::Info("Implement ADS!!!");
    OpenBox(box, true);
    StartAdsCooldown();
}

void ChestShopScreen::StartAdsCooldown() { SharedLogicCommand::RouletteEventsModule::SetAdsTimeStamp(); }

// ---- ten at once

void ChestShopScreen::OpenPackOfBoxes() {
    // The whole pack must be affordable before the first box is opened. At 30 keys a box and ten
    // boxes, 299 keys open none and 300 open them all. It relies on _lastBox, so a box must have
    // been opened before.
    if (!HaveMoneyForCost(_lastBox->CostKeys * PACK_OF_BOXES_AMOUNT)) return BankOpenKeyPacks("BoxShop");
    List<Ref<ChestsRewardDef>> rewards;
    int32_t bonus = 0;
    // Each box is a command of its own. One that gives no result is passed over, and the rewards
    // of the others are still collected.
    for (int i = 0; i < PACK_OF_BOXES_AMOUNT; i++)
        if (Ref<PirateBoxResult> result = OpenRouletteBox(_lastBox->Id, false)) {
            for (int index : result->RewardIndices) rewards.Add(result->PossibleRewards[index]);
            bonus += result->BonusSoft;
        }
    OpenPackResultScreen(rewards, bonus);
    BackToChestsTab();
}

void ChestShopScreen::OpenPackResultScreen(const List<Ref<ChestsRewardDef>>& rewards, int32_t) {
    _gui->Show<BoxesPackResultScreen>(GuiScreenType::Dialog)->Initialize(rewards);
}

// ---- the ultra box and its season

void ChestShopScreen::OpenMegaChest() {
    // Nothing happens when the table has no ultra box.
    if (Ref<PirateBoxChestDef> ultra = GetUltraBox()) OpenBox(ultra, false);
}

engine::Routine ChestShopScreen::DrawFirstProgress() {
    co_await engine::EndOfFrame(); // the bar has its size then
    UpdateProgressBar();
}

void ChestShopScreen::UpdateProgressBar() {
    // Progress counts in percent: 45 fills 0.45 of the bar, 180 of a width of 400, and 250 is held
    // at a full bar.
    float progress = std::clamp(_rouletteModule->MegaChestProgress() / 100, 0.f, 1.f);
    _currentProgress->SetSize({progress * _progressBarBG->Width(), _progressBarBG->Height()});
    // The comparison with 1 can be exact, because the clamp returns exactly 1 for 100 and more.
    SetMegaChest(progress == 1);
}

engine::Routine ChestShopScreen::KeepSeason() {
    while (true) {
        // The text is set before the wait, so the season's time is there at once and not a second
        // late.
        UpdateMessage();
        co_await engine::Seconds(1);
    }
}

// A new season empties the bar.
void ChestShopScreen::UpdateMessage() {
    // The time left is asked for anew at each use, so after a new season has started the text
    // shows that season's time and not the negative rest of the old one.
    auto left = [this] { return _rouletteEventsModule->GetSeasonRemainTime(_sharedTime->Now()); };
    // At exactly zero the old season still stands, and the new one starts with a later tick.
    if (left() < TimeSpan()) StartUltraBoxSeason();
    _seasonRemainTime->SetText(FormatTime::Format(left()));
}

void ChestShopScreen::StartUltraBoxSeason() { SharedLogicCommand::RouletteEventsModule::StartSeason(); }
