#include "game/ui/boxes/UiRouletteMechanic.h"

#include "engine/core/Time.h"
#include "engine/ui/canvas/PressGuard.h"
#include "game/kit/widgets/ShowPart.h"

using namespace engine;

COMPONENT(UiRouletteMechanic, FIELD(_itemsScroll), FIELD(_centralCursor), FIELD(_finalReward),
          FIELD(_finalRewardCloseButton), FIELD(_instantResultButton), FIELD(_nextButton), FIELD(_stage),
          HANDLER(OnContinue))

void UiRouletteMechanic::OnCreated() {
    _finalRewardCloseButton->OnClick.Subscribe(this, [this] { OnClose(); });
    _instantResultButton->OnClick.Subscribe(this, &UiRouletteMechanic::ShowInstantResult);
    if (_nextButton) _nextButton->OnClick.Subscribe(this, &UiRouletteMechanic::OnContinue);
    ScrollFinished().Subscribe(this, &UiRouletteMechanic::OnScrollFinished);
}

// Whoever left during an opening has its rewards already, and comes back to the owner's contents.
void UiRouletteMechanic::OnEnabled() {
    if (_state != ChestShopState::ChestsTab) SetState(ChestShopState::ChestsTab);
}

void UiRouletteMechanic::SetState(ChestShopState state) {
    _state = state;
    bool isOpening = state != ChestShopState::ChestsTab;
    if (!isOpening) _playing.Stop();
    if (state != ChestShopState::ScrollTab) _finalReward->SetActive(false);
    Keldrath::Show(_stage, isOpening);
    _itemsScroll->Owner().SetActive(isOpening);
    _centralCursor->SetActive(isOpening);
    if (isOpening) _instantResultButton->SetInteractable(state == ChestShopState::Rolling);
    OnSetState(state);
}

void UiRouletteMechanic::Play(const Ref<PirateBoxResult>& result, RouletteHooks hooks) {
    _playing.Stop();
    _hooks = std::move(hooks);
    _playing = StartRoutine(GenerateScroll(result));
}

Routine UiRouletteMechanic::GenerateScroll(Ref<PirateBoxResult> result) {
    constexpr float TimeToLook = 2.5f; // at a reward that another one follows unasked
    const int count = result->RewardIndices.Count();
    const bool waits = _hooks.waitsForNext && count > 1;
    SetCloseButtonState(result->RewardIndices.IsEmpty());
    Keldrath::Show(_nextButton, false);
    for (int turn = 0; turn < count; turn++) {
        if (turn > 0) SetState(ChestShopState::Rolling); // the box shuts and shakes again
        int index = result->RewardIndices[turn];
        // The lures pass the cursor just before the reward.
        List<Ref<ChestsRewardDef>> strip = result->PossibleRewards.Copy();
        for (const Ref<ChestsRewardDef>& bait : result->BaitRewards) strip.Insert(index++, bait);
        _isRewardClaimed = false;
        GenerateRewardItems(strip, index);
        while (!_isRewardClaimed) co_await NextFrame();

        SetCloseButtonState(!waits);
        _continue = !waits && turn == count - 1;
        Keldrath::Show(_nextButton, !_continue);
        if (_hooks.onReward) _hooks.onReward();
        for (float shown = 0; !_continue && (waits || shown < TimeToLook); shown += Time::Delta) co_await NextFrame();
        Keldrath::Show(_nextButton, false);
    }
    if (auto done = std::exchange(_hooks, {}).onDone) done();
}

void UiRouletteMechanic::GenerateRewardItems(const List<Ref<ChestsRewardDef>>& possibleRewards, int actualRewardIdx) {
    _instantResultButton->Owner().SetActive(true);
    _itemsScroll->GenerateRewardItems(possibleRewards, actualRewardIdx);
}

void UiRouletteMechanic::ShowInstantResult() {
    if (_itemsScroll->IsSpinning()) _itemsScroll->OnScrollFinished();
}

void UiRouletteMechanic::OnScrollFinished(const Ref<ChestsRewardDef>& reward) {
    PressGuard::ScreenLeft(); // "Close" comes to where "Skip" lay, and must not take its second tap
    _instantResultButton->Owner().SetActive(false);
    if (!std::exchange(_isRewardClaimed, true)) SetFinalReward(reward);
}

void UiRouletteMechanic::SetFinalReward(const Ref<ChestsRewardDef>& reward) {
    _finalReward->Find<ChestsRewardDrawer>(Down, AlsoInactive)->Draw(reward);
    _finalReward->SetActive(true);
}

void UiRouletteMechanic::SetCloseButtonState(bool on) {
    _finalRewardCloseButton->SetEnabled(on);
    _finalRewardCloseButton->Owner().SetActive(on);
}

void UiRouletteMechanic::PressWayOn() {
    for (const Ref<Button>& button : {_instantResultButton, _nextButton, _finalRewardCloseButton})
        if (button && button->Owner().IsActiveInHierarchy()) return button->Press();
}
