// Shows the opening of a box: the strip with its cursor, the reward, and the buttons that skip, go on and close. It
// issues no commands: its owner opens the box, sets the state `Rolling` and hands the result to `Play`. The game's
// screens use UiSubmarineRouletteMechanic.
#pragma once

#include "base/Enum.h"
#include "engine/ui/widgets/Button.h"
#include "game/ui/boxes/ChestRewardItemsScroll.h"
#include "sharedlogic/layouts/PirateBoxResult.h"

// The owner's own contents show; the strip stands; the strip spins.
ENUM_HERE(ChestShopState, ChestsTab = 0, ScrollTab = 1, Rolling = 2)

// What owners do differently while a result plays.
struct RouletteHooks {
    bool waitsForNext = false;      // of several rewards, each stays until `OnContinue`, not just for a moment
    std::function<void()> onReward; // the strip has stopped and the reward shows
    std::function<void()> onDone;   // after the last one
};

class UiRouletteMechanic : public engine::Behaviour {
public:
    // A widget from its template.
    template <class T> static Ref<T> Instantiate(const Ref<T>& prefab, engine::Transform& container) {
        return prefab->Owner().Copy({.parent = &container.Owner()})->template Find<T>();
    }

    Event<> OnClose, OnReroll, OnMultiReroll, OnAdsAction;
    Event<ChestShopState> OnSetState;
    const Event<const Ref<ChestsRewardDef>&>& ScrollFinished() const { return _itemsScroll->ScrollFinished; }

    void Play(const Ref<PirateBoxResult>& result, RouletteHooks hooks = {}); // one spin for each reward won
    void OnContinue() { _continue = true; }
    void GenerateRewardItems(const List<Ref<ChestsRewardDef>>& possibleRewards, int actualRewardIdx);
    void ShowInstantResult();
    void SetCloseButtonState(bool on);
    ChestShopState State() const { return _state; }

    virtual void SetState(ChestShopState state);
    virtual void SetFinalReward(const Ref<ChestsRewardDef>& reward);
    virtual void SetRerollButtonView(int /*keyCount*/, bool /*isMulti*/, bool /*active*/) {}
    virtual void SetAdsButtonActive(bool) {}

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void PressWayOn(); // whichever of skip, next and close there is

    Ref<ChestRewardItemsScroll> _itemsScroll;
    Ref<engine::Object> _centralCursor;
    Ref<engine::Object> _finalReward; // the plain widget has a reward card in it

private:
    engine::Routine GenerateScroll(Ref<PirateBoxResult> result);
    void OnScrollFinished(const Ref<ChestsRewardDef>& reward);

    Ref<engine::Button> _finalRewardCloseButton, _instantResultButton;
    Ref<engine::Button> _nextButton; // optional: an owner may bring its own
    Ref<engine::Object> _stage;      // optional: all that shows only during an opening
    ChestShopState _state = ChestShopState::ChestsTab;
    RouletteHooks _hooks;
    engine::Running _playing;
    bool _isRewardClaimed = true, _continue = false;
};
