#include "game/ui/boxes/UiRouletteHelper.h"

#include "game/ui/boxes/BoxOffers.h"

COMPONENT(UiRouletteHelper, FIELD(_roulettePrefab), FIELD(_rouletteContainer), FIELD(_isSwitchMainPanel))

void UiRouletteHelper::InitRoulette() {
    _roulette = UiRouletteMechanic::Instantiate(_roulettePrefab, *_rouletteContainer);
    _roulette->SetSwitchMainPanel(_isSwitchMainPanel);
    _roulette->SetState(ChestShopState::ChestsTab);
    _roulette->OnClose.Subscribe(this, &UiRouletteHelper::OnClose);
    _roulette->OnSetState.Subscribe(this, &UiRouletteHelper::OnSetState);
}

void UiRouletteHelper::OpenBox(const Ref<PirateBoxResult>& result, const String& boxId, const String& chestSource,
                               StateListener setStateAction) {
    _setStateAction = std::move(setStateAction);
    BoxOffers::CountOpening();
    if (!_roulette) InitRoulette();
    _roulette->Open(result, boxId, chestSource);
}

void UiRouletteHelper::CheckState(StateListener setStateAction) {
    _setStateAction = std::move(setStateAction);
    _roulette->SetState(ChestShopState::Rolling);
}

void UiRouletteHelper::OnSetState(ChestShopState state) {
    if (_setStateAction) _setStateAction(state);
}
