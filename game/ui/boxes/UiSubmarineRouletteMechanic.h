// The game's roulette, the template "shared/Roulette": it adds the box's name, the silver that comes on top and the
// buttons for more boxes. While it is up, the hangar's main screen is hidden and invitations to parties wait. It plays
// before the hangar's chest corner, so its owner hides its own dimming on `OnSetState`.
//
//     _roulette = UiRouletteMechanic::Instantiate(_roulette, *_rouletteContainer);   // roulette="shared/Roulette"
//     _roulette->OnClose.Subscribe(this, [this] { _roulette->SetState(ChestShopState::ChestsTab); });
//     _roulette->Open(result, box->Id, "Shop");
#pragma once

#include "engine/ui/widgets/BackKey.h"
#include "game/kit/framework/Gui.h"
#include "game/kit/widgets/UIColorButtonPrice.h"
#include "game/ui/boxes/UiRouletteMechanic.h"

class RouletteEffects;

class UiSubmarineRouletteMechanic : public UiRouletteMechanic, public engine::IBackKey {
public:
    // The whole opening of a box whose rewards were granted: name, bonus, the state `Rolling`, and `Play`.
    void Open(const Ref<PirateBoxResult>& result, const String& boxId, const String& chestSource,
              RouletteHooks hooks = {});

    void SetBonusSoft(int32_t amount);
    void SetChestType(const String& boxId, const String& chestSource);
    void SetTextChest(const String& id);
    void SetSwitchMainPanel(bool on) { _isSwitchMainPanel = on; }
    void TogglePlayerPanel(bool on);

    void SetState(ChestShopState state) override;
    void SetFinalReward(const Ref<ChestsRewardDef>& reward) override;
    void SetRerollButtonView(int keyCount, bool isMulti, bool active) override;
    void SetAdsButtonActive(bool on) override;

    void OnRerollClick() { OnReroll(); }
    void OnMultiRerollClick() { OnMultiReroll(); }
    void OnAdslClick();

    const String& BoxId() const { return _boxId; }
    String ChestSource = ""; // "Shop", "Free", an event's type, a mission's id: for the statistics
    int32_t BonusSoft = 0;

protected:
    void OnDisabled() override;
    bool OnBackKey() override;

private:
    void MuteInvitations(bool mute);

    Ref<engine::Text> _nameChest, _bonusSoftText;
    Ref<engine::Object> _finalRewardBonusSoft;
    Ref<engine::UiTransform> _rewardContainer;
    String _style = "chest_reward_new";
    Ref<Keldrath::UIColorButtonPrice> _rerollButtonView, _rerollPackButtonView; // optional
    Ref<engine::Button> _adsButton;                                             // optional
    Ref<RouletteEffects> _effects;
    String _boxId = "";
    bool _isSwitchMainPanel = true, _isMuting = false;
    bool _isBonusDue = false; // a box pays it once, so it shows with the first reward alone

    Service<Gui> _gui;
    Service<ILocalization> _localization;
    Service<ChestsRewardVisualizer> _rewardVisualizer;
};
