#include "game/ui/boxes/UiSubmarineRouletteMechanic.h"

#include "engine/input/Input.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/services/texts/Grouped.h"
#include "game/ui/boxes/BoxOffers.h"
#include "game/ui/boxes/RouletteEffects.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"

using namespace engine;

COMPONENT(UiSubmarineRouletteMechanic, BASE(UiRouletteMechanic), FIELD(_nameChest), FIELD(_bonusSoftText),
          FIELD(_finalRewardBonusSoft), FIELD(_rewardContainer), FIELD(_style), FIELD(_rerollButtonView),
          FIELD(_rerollPackButtonView), FIELD(_adsButton), FIELD(_effects), FIELD(_isSwitchMainPanel),
          HANDLER(OnAdslClick))

void UiSubmarineRouletteMechanic::Open(const Ref<PirateBoxResult>& result, const String& boxId,
                                       const String& chestSource, RouletteHooks hooks) {
    SetBonusSoft(result->BonusSoft);
    SetChestType(boxId, chestSource);
    SetState(ChestShopState::Rolling);
    Play(result, std::move(hooks));
}

void UiSubmarineRouletteMechanic::SetBonusSoft(int32_t amount) {
    BonusSoft = amount;
    _isBonusDue = amount > 0;
    _bonusSoftText->SetText(Grouped(amount));
}

void UiSubmarineRouletteMechanic::SetChestType(const String& boxId, const String& chestSource) {
    _boxId = boxId;
    ChestSource = chestSource;
    SetTextChest(boxId);
}

void UiSubmarineRouletteMechanic::SetTextChest(const String& id) {
    if (!_nameChest) return;
    String key = id == "ny_box_common"   ? String("ny_box")
                 : id.Contains("period") ? id
                                         : BoxOffers::TitleKey(id, [&](const char* kind) { return id.Contains(kind); });
    _nameChest->SetText(_localization->Get(key));
}

void UiSubmarineRouletteMechanic::SetState(ChestShopState state) {
    if (state != ChestShopState::ScrollTab) {
        MuteInvitations(state == ChestShopState::Rolling);
        _effects->Rest();
    }
    if (_isSwitchMainPanel) TogglePlayerPanel(state == ChestShopState::ChestsTab);
    if (state == ChestShopState::Rolling) {
        Keldrath::Show(_rerollButtonView, false);
        Keldrath::Show(_rerollPackButtonView, false);
        SetAdsButtonActive(false);
        Service<NotificationGui>()->ShowBackground(false); // a pop-up's would hide the chest corner
    }
    UiRouletteMechanic::SetState(state);
}

void UiSubmarineRouletteMechanic::TogglePlayerPanel(bool on) {
    using MainScreen = Keldrath::UiMainScreenController;
    if (!_gui || !_gui->Get<MainScreen>() || _gui->IsScreenActive<MainScreen>() == on) return;
    if (on)
        _gui->Show<MainScreen>(GuiScreenType::Overlay);
    else
        _gui->Hide<MainScreen>();
}

void UiSubmarineRouletteMechanic::MuteInvitations(bool mute) {
    if (std::exchange(_isMuting, mute) != mute) Log::Info("Battle invitations {}.", mute ? "muted" : "unmuted");
    if (Service<EngineFriendsClient> friends; friends) friends->SetMuteBattleInvitations(mute);
}

void UiSubmarineRouletteMechanic::OnDisabled() {
    MuteInvitations(false);
    if (_isSwitchMainPanel && State() != ChestShopState::ChestsTab) TogglePlayerPanel(true);
}

bool UiSubmarineRouletteMechanic::OnBackKey() {
    if (State() == ChestShopState::ChestsTab) return false;
    PressWayOn();
    return true;
}

void UiSubmarineRouletteMechanic::SetFinalReward(const Ref<ChestsRewardDef>& reward) {
    _rewardVisualizer->ShowIn(*_rewardContainer, reward, _style);
    bool withBonus = std::exchange(_isBonusDue, false);
    _finalRewardBonusSoft->SetActive(withBonus);
    _finalReward->SetActive(true);
    _effects->Reveal(reward->Rarity, withBonus);
}

void UiSubmarineRouletteMechanic::SetRerollButtonView(int keyCount, bool isMulti, bool active) {
    const Ref<Keldrath::UIColorButtonPrice>& button = isMulti ? _rerollPackButtonView : _rerollButtonView;
    if (!button) return;
    button->Owner().SetActive(true);
    BoxOffers::OfferMore(*button, isMulti ? BoxOffers::PACK_OF_BOXES_AMOUNT : 1, keyCount, active,
                         Bound(this, [this, isMulti] { isMulti ? OnMultiRerollClick() : OnRerollClick(); }));
}

void UiSubmarineRouletteMechanic::SetAdsButtonActive(bool on) { Keldrath::Show(_adsButton, on); }

void UiSubmarineRouletteMechanic::OnAdslClick() {
    SetAdsButtonActive(false);
    OnAdsAction();
}
