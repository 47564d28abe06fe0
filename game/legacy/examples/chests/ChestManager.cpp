/*
 * Runs one chest from the first tap to the last. OnStarted puts up the model and the texts,
 * OnClickOpen asks the shared logic for rewards and lays out one card for each, and Open times the
 * animation, the cards and the continue button. The game interface decides how a reward looks, so
 * this code knows no reward types.
 */
#include "game/legacy/examples/chests/ChestManager.h"

#include "engine/maths/Maths.h"
#include "engine/render/Screen.h"
#include "game/kit/widgets/CurveCardMover.h"
#include "game/legacy/examples/chests/ChestScreenItem.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

using namespace engine;

COMPONENT(ChestManager, FIELD(_cardPrefab), FIELD(_chestScreenItemsContainer), FIELD(_caption), FIELD(_continueButton),
          FIELD(_tapToOpen), FIELD(_tapToContinue), FIELD(_screenBackground), FIELD(_rarityColors), FIELD(chest),
          FIELD(_modelName), FIELD(controller), HANDLER(OnClickOpen), HANDLER(OnClickContinue))

void ChestManager::OnCreated() {
    _chestScreenItemsContainer->SetActive(false);
    _cardPrefab->SetActive(false);
}

void ChestManager::OnStarted() {
    // With three models, number 5 shows the last one and -1 the first. The list must hold at least
    // one model.
    Ref<Object> model = chest[std::clamp(ChestNumber, 0, chest.Count() - 1)]->Copy({.parent = &Owner()});
    model->SetName(_modelName);
    model->SetActive(true);
    anim = model->Find<Animator>();
    anim->SetGraph(controller);
    _tapToOpen->SetText(_localizationData->Get("tap_to_open_chest"));
    _tapToContinue->SetText(_localizationData->Get("tap_to_continue"));
    // The colour is not clamped as the model is: a number outside the list leaves the background
    // as it was.
    if (_screenBackground && _rarityColors && ChestNumber >= 0 && ChestNumber < _rarityColors.Count())
        _screenBackground->SetColour(_rarityColors[ChestNumber]);
}

float ChestManager::CardSpacing(Vec2 screen) {
    // A 16:9 screen gives 400 and a 4:3 one 300; 3:2 lies 0.625 of the way between them and gives
    // 337.5.
    return Lerp(400.f, 300.f, InverseLerp(16 / 9.f, 4 / 3.f, screen.x / screen.y));
}

void ChestManager::OnClickOpen() {
    List<Ref<ChestsRewardDef>> rewards = SharedLogicCommand::ChestModule::GiveChestByRarity(ChestRarity);
    int count = rewards.IsNull() ? 0 : rewards.Count(); // null while commands are blocked
    float spacing = CardSpacing(Screen::Size());
    for (int i = 0; i < count; i++) {
        Ref<Object> card = _cardPrefab->Copy({.parent = _chestScreenItemsContainer});
        card->SetActive(true);
        // The cards' container is still hidden until Open shows it, so the search has to include
        // inactive objects.
        card->Find<ChestScreenItem>(Own, AlsoInactive)
            ->SetChestsRewardVisualData(_chestsConcreteGameInterface->GetRewardVisualData(*rewards[i]));
        // Centres the row on zero: three cards at spacing 400 get -400, 0 and 400, two get -200
        // and 200.
        card->Find<CurveCardMover>(Own, AlsoInactive)
            ->SetOffset(spacing * (static_cast<float>(i) - static_cast<float>(count - 1) / 2));
    }
    StartRoutine(Open());
}

Routine ChestManager::Open() {
    anim->Play("Open");
    co_await Seconds(0.25f);
    _chestScreenItemsContainer->SetActive(true);
    // The button appears three seconds after the tap, which leaves the cards time to be seen.
    co_await Seconds(2.75f);
    _continueButton->SetActive(true);
}

void ChestManager::OnClickContinue() {
    Owner().Destroy();
    OnClose();
}
