// Plays a box's opening for a screen that has claimed one by a command of its own, such as the campaign and the events.
//
//     <object name="Opening" rect="stretch"><UiRouletteHelper roulettePrefab="shared/Roulette"
//     rouletteContainer="#"/></object>
//
//     _rouletteHelper->OpenBox(result, boxId, "Campaign", Bound(this, [this](ChestShopState state) {
//         _page->SetActive(state == ChestShopState::ChestsTab);   // with its dimming; the helper must stay active
//     }));
#pragma once

#include "game/ui/boxes/UiSubmarineRouletteMechanic.h"

class UiRouletteHelper : public engine::Behaviour {
public:
    using StateListener = std::function<void(ChestShopState)>;

    void OpenBox(const Ref<PirateBoxResult>& result, const String& boxId, const String& chestSource,
                 StateListener setStateAction);
    void CheckState(StateListener setStateAction); // `Rolling`, without a result

protected:
    void OnCreated() override { InitRoulette(); }

private:
    void InitRoulette();
    void OnSetState(ChestShopState state);
    void OnClose() { _roulette->SetState(ChestShopState::ChestsTab); }

    Ref<UiSubmarineRouletteMechanic> _roulettePrefab, _roulette;
    Ref<engine::Transform> _rouletteContainer;
    bool _isSwitchMainPanel = true;
    StateListener _setStateAction;
};
