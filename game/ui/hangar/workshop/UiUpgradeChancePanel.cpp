#include "game/ui/hangar/workshop/UiUpgradeChancePanel.h"

#include "engine/maths/Random.h"
#include "engine/sound/Sound.h"
#include "engine/ui/canvas/PressGuard.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/ui/hangar/hub/UiMainScreenController.h"
#include "game/ui/hangar/workshop/UiWorkshopMenuController.h"
#include "game/ui/modes/ModeRules.h"
#include "game/ui/play/BattleRequest.h"
#include "game/ui/shop/UiPremiumShopMenu.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

#include <cmath>

namespace Keldrath {

COMPONENT(UiUpgradeChancePanel, FIELD(_propertyIcon), FIELD(_propertyValue), FIELD(_propertyLabel),
          FIELD(_propertyData), FIELD(_chanceValue), FIELD(_chanceLabel), FIELD(_statusRing), FIELD(_statusImage),
          FIELD(_successSprite), FIELD(_failSprite), FIELD(_bigRingFill), FIELD(_smallRingFill),
          FIELD(_bigRingFillNext), FIELD(_smallRingFillNext), FIELD(_bigRing), FIELD(_smallRing), FIELD(_okButton),
          FIELD(_cancelButton), FIELD(_battleButton), FIELD(_okButtonLabel), FIELD(_cancelButtonLabel),
          FIELD(_descriptionText), FIELD(_progressText), FIELD(_successColor), FIELD(_failColor), FIELD(_content),
          FIELD(_interpolator), HANDLER(OnPressA), HANDLER(OnPressB), HANDLER(OnGoBattle))

// ---- life

void UiUpgradeChancePanel::OnCreated() {
    _moneyModule->OnChangeAmount.Subscribe(this, [this](MoneyType, int32_t) { OnMoneyChanged(); });
}

void UiUpgradeChancePanel::OnEnabled() {
    _waitsForShop = false;
    if (!isClose) SetActiveMainMenu(false);
    if (_friendsClient) _friendsClient->SetMuteBattleInvitations(true);
}

void UiUpgradeChancePanel::OnDisabled() {
    if (_friendsClient) _friendsClient->SetMuteBattleInvitations(false);
    if (isClose || _waitsForShop) return;
    StopMotion();
    isClose = true;
    _awaitsAnswer = false;
    SetActiveMainMenu(true);
}

void UiUpgradeChancePanel::SetActiveMainMenu(bool active) {
    if (!Gui) return; // the game ends
    if (auto main = Gui->Get<UiMainScreenController>()) main->SetActiveMainMenu(active);
}

// ---- what it shows

void UiUpgradeChancePanel::SetData(SubmarineBlueprintType type, bool isSuccess, float propertyValue, float chance,
                                   int addBlueprint) {
    _type = type;
    _isSuccess = isSuccess;
    chanceUpgrade = chance;
    SetActiveMainMenu(false);
    StopMotion();
    _content->SetAnchoredPosition({});
    _interpolator->Play();

    _submarineItem = _ruzivevedoModule->GetActiveSubmarine();
    _submarineDef = _definitions->SubmarineDefDict.At(_submarineItem->ItemId);
    int level = _submarineUpgradesModule->GetSubmarineUpgradeLevel(type, _submarineItem);
    _upgradeDef = _definitions->SubmarineUpgradesDefDict.At(Format("{}", isSuccess ? level : level + 1));
    needBlueprints = addBlueprint + _upgradeDef->PriceBlueprints;
    const PriceDef& each = *_definitions->PriceDefDict.At(Format(REFUND_ID_TEMPLATE, _submarineDef->Tier));
    _priceDef =
        New<PriceDef>({.CurrencyType = each.CurrencyType, .CurrencyAmount = needBlueprints * each.CurrencyAmount});

    SetPropertyInfo(propertyValue);
    SetChanceRing();
    SetStatus();
    SetDescription();
    isClose ? SetViewBeforeAnim() : SetViewAfterAnim();
}

void UiUpgradeChancePanel::SetPropertyInfo(float value) {
    _propertyValue->SetText(Format("+ {}", ShownGain(_type, value, _submarineItem->ItemId)));
    const UpgradeViewData* line = ViewDataOf(_propertyData, _type);
    if (!line) return;
    _propertyIcon->SetSprite(line->icon);
    _propertyLabel->SetText(_localization->Get(line->keyName));
}

int UiUpgradeChancePanel::NextChanceGain() const {
    return static_cast<int>(std::nearbyint(_upgradeDef->FailChanceMod * 100));
}

void UiUpgradeChancePanel::SetChanceRing() {
    int now = ShownChance(chanceUpgrade), next = now + NextChanceGain();
    SetFillRing(*_bigRingFill, *_bigRingFillNext, now, next);
    SetFillRing(*_smallRingFill, *_smallRingFillNext, now, next);
}

// Turns the fill on its ring, so that the pointer ends in the middle half of the share that is to win.
void UiUpgradeChancePanel::SetFillRing(engine::Image& image, engine::Image& nextImage, int value, int nextValue) {
    float arc = static_cast<float>(value) * 360 / 100;
    float from = _isSuccess ? 0 : arc, to = _isSuccess ? arc : 360, margin = (to - from) / 4;
    float angle = engine::Random::Shared().Range(from + margin, to - margin);
    Log::Info("********\nfill {}%, arc {}, margin {}, angle {}\n********", value, arc, margin, angle);
    image.SetFill(static_cast<float>(value) / 100);
    nextImage.SetFill(static_cast<float>(nextValue) / 100);
    image.Place().SetLocalEuler({0, 0, angle});
    nextImage.Place().SetLocalEuler({0, 0, angle});
    nextImage.Owner().SetActive(false);
}

void UiUpgradeChancePanel::SetStatus() {
    _statusImage->SetSprite(_isSuccess ? _successSprite : _failSprite);
    for (const auto& mark : {_statusImage, _statusRing}) {
        mark->SetColour(_isSuccess ? _successColor : _failColor);
        mark->Place().SetLocalScale({});
    }
}

void UiUpgradeChancePanel::SetChanceView(bool isStart) {
    _chanceValue->SetText(Format("<b><color=#A4C81BFF>{}</color></b>%", ShownChance(chanceUpgrade)));
    _chanceLabel->SetText(isStart ? _localization->Get("ChanceUpgradeLabel")
                                  : _localization->Format("ChanceNextUpgradeLabel", {Format("{}", NextChanceGain())}));
    _bigRingFillNext->Owner().SetActive(!isStart);
    _smallRingFillNext->Owner().SetActive(!isStart);
}

void UiUpgradeChancePanel::SetButton() {
    _okButton->SetActive(true);
    _cancelButton->SetActive(!_isSuccess);
    _battleButton->SetActive(_isSuccess && !_ruzivevedoModule->IsSavedSubmarineExist()); // that boat stays at its base
    if (_isSuccess) {
        _okButtonLabel->SetText(_localization->Get("UpgradeButtonOkSuccess"));
        return _cancelButtonLabel->SetText("");
    }
    _okButtonLabel->SetText(_localization->Get(CanBuyBack() ? "UpgradeButtonOkFail" : "UpgradeButtonOkFailNoMoney"));
    _cancelButtonLabel->SetText(
        _localization->Get(CanBuyBack() ? "UpgradeButtonCancelFail" : "UpgradeButtonCancelFailNoMoney"));
}

void UiUpgradeChancePanel::SetDescription() {
    auto number = [](int value) { return Format("{}", value); };
    if (_isSuccess) {
        int line = _submarineUpgradesModule->GetSubmarineUpgradeLevel(_type, _submarineItem);
        int boat = _ruzivevedoModule->SubmarineLevel(_submarineItem);
        return _descriptionText->SetText(
            _localization->Format("UpgradeSuccessDescription",
                                  {_localization->Get(EnumText(_type)), number(line), number(boat - 1), number(boat)}));
    }
    _descriptionText->SetText(
        _localization->Format(CanBuyBack() ? "UpgradeFailDescription" : "UpgradeFailNoMoneyDescription",
                              {number(needBlueprints), number(_priceDef->CurrencyAmount),
                               _localization->Get(EnumText(_priceDef->CurrencyType))}));
}

void UiUpgradeChancePanel::OnMoneyChanged() {
    if (!_awaitsAnswer) return;
    SetButton();
    SetDescription();
}

// ---- the spin

void UiUpgradeChancePanel::SetViewBeforeAnim() {
    isClose = false;
    for (const Ref<engine::Object>& button : {_okButton, _cancelButton, _battleButton}) button->SetActive(false);
    _descriptionText->Owner().SetActive(false);
    _progressText->Owner().SetActive(true);
    SetChanceView(true);
    if (Owner().IsActiveInHierarchy()) StartRoutine(Spin());
}

engine::Routine UiUpgradeChancePanel::Spin() {
    using engine::Tween;
    engine::Sound::Play("upgrade_spin");
    _motion.push_back(Tween::Turn(_bigRing, {0, 0, 1080}, SpinTime));
    _motion.push_back(Tween::Turn(_smallRing, {0, 0, -1080}, SpinTime));
    co_await engine::Seconds(SpinTime - MarkTime);
    _motion.push_back(Tween::Scale(_statusImage, Vec3(1), MarkTime));
    _motion.push_back(Tween::Scale(_statusRing, Vec3(1), MarkTime));
    co_await engine::Seconds(MarkTime);
    engine::Sound::Play(_isSuccess ? "upgrade_success" : "upgrade_failure");
    SetViewAfterAnim();
}

void UiUpgradeChancePanel::StopMotion() {
    StopRoutines();
    for (engine::Tween& tween : std::exchange(_motion, {})) tween.Kill();
    _bigRing->SetLocalRotation({});
    _smallRing->SetLocalRotation({});
}

void UiUpgradeChancePanel::SetViewAfterAnim() {
    StopMotion();
    _awaitsAnswer = true;
    SetButton();
    _progressText->Owner().SetActive(false);
    _descriptionText->Owner().SetActive(true);
    Find<UiWorkshopMenuController>(engine::Up)->UpgradeInfo(_type);
    if (!_isSuccess) SetChanceView(false);
    _statusImage->Place().SetLocalScale(Vec3(1));
    _statusRing->Place().SetLocalScale(Vec3(1));
}

// ---- answers

void UiUpgradeChancePanel::OnPressA() {
    if (!_awaitsAnswer) return;
    if (_isSuccess) return HideAnim();
    CanBuyBack() ? ActionFailHasMoney() : ActionFailNoMoney();
}

void UiUpgradeChancePanel::OnPressB() {
    if (_awaitsAnswer) HideAnim();
}

bool UiUpgradeChancePanel::OnBackKey() {
    if (_awaitsAnswer) HideAnim();
    return true;
}

void UiUpgradeChancePanel::HideAnim() {
    _awaitsAnswer = false;
    engine::PressGuard::ScreenLeft();
    _motion.push_back(engine::Tween::Anchored(_content, {0, 800}, SlideTime).OnDone(this, [this] {
        isClose = true;
        SetActiveMainMenu(true);
        OnClose();
    }));
}

void UiUpgradeChancePanel::ActionFailHasMoney() {
    HideAnim();
    SharedLogicCommand::SubmarineUpgradesModule::TryRefundBlueprints(_priceDef->CurrencyType, _priceDef->CurrencyAmount,
                                                                     _type, _submarineDef->Tier, needBlueprints);
}

void UiUpgradeChancePanel::ActionFailNoMoney() {
    _waitsForShop = true;
    SetActiveMainMenu(true);
    UiPremiumShopMenu::Open(ShopTab::HardMoney);
}

// Point capture, and for those who may not play that yet a team battle.
void UiUpgradeChancePanel::OnGoBattle() {
    bool isCaptureLocked = ModeRules().Judge(GameTypeMode::CTP, false).isLocked;
    BattleRequest{.roundType = isCaptureLocked ? RoundType::TQ_TEAMDEATHMATCH : RoundType::CAPTURE_THE_POINT,
                  .level = "LevelCTP01"}
        .Start();
}

} // namespace Keldrath
