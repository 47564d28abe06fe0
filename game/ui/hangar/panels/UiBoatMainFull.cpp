#include "game/ui/hangar/panels/UiBoatMainFull.h"

#include "game/core/FormatTime.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

#include <cmath>

namespace Keldrath {

COMPONENT(UiBoatMainFull, BASE(UiBoatMainBase), FIELD(_boatBackImage), FIELD(_boatXpValue), FIELD(_boatStrenghtFill),
          FIELD(_xpPanel), FIELD(_boatTimeRestoreText), FIELD(_boatRestoreButton), FIELD(_boatServiseableInfo),
          FIELD(_imageButton), FIELD(_moneySprite), FIELD(_adsSprite), FIELD(defaultColor), FIELD(changeColor),
          HANDLER(OnButtonClick), HANDLER(OnDescriptionClick), HANDLER(OnDaylyBonusClick))

void UiBoatMainFull::Init() {
    UiBoatMainBase::Init();
    _ruzivevedoModule->OnResetFatigue.Subscribe(this, &UiBoatMainFull::OnUpdateRestore);
    if (_boatStrenghtFill) wightParent = _boatStrenghtFill->Place().Width();
}
void UiBoatMainFull::OnDestroyed() {
    if (_ruzivevedoModule) _ruzivevedoModule->OnResetFatigue.Unsubscribe(this, &UiBoatMainFull::OnUpdateRestore);
}

// The countdown ends with the panel; it may have been shown while it was off.
void UiBoatMainFull::OnEnabled() {
    if (itemSelected) SetRestoreButton();
}

void UiBoatMainFull::ShowMainDefaultBoat(const String& itemId) {
    StopCountdown();
    itemSelected = {};
    UiBoatMainBase::ShowMainDefaultBoat(itemId);
    if (_boatBackImage) _boatBackImage->SetSprite(_spritesDatabase->GetSprite(def->Icon));
    SetText(_boatXpValue, "+100%");
    if (_boatXpValue) _boatXpValue->SetColour(defaultColor);
    SetBar(1);
    SetPositoinXpPanel(1);
    ShowServiseable(true);
}

void UiBoatMainFull::ShowMainStatsBoat(const Ref<SubmarineItem>& item) {
    UiBoatMainBase::ShowMainStatsBoat(item);
    int32_t slot = _ruzivevedoModule->GetRuzivevedOlot(item);
    if (slot >= 0) SharedLogicCommand::RuzivevedoModule::RecalcFatigue(slot);
    itemSelected = slot >= 0 ? _ruzivevedoModule->GetSubmarine(slot) : item;
    if (_boatBackImage) _boatBackImage->SetSprite(_spritesDatabase->GetSprite(def->Icon));
    ShowReward(_ruzivevedoModule->GetRewardCoeff(itemSelected));
    ShowProgress();
    SetPositoinXpPanel(RestedShare());
    if (Owner().IsActiveInHierarchy()) SetRestoreButton();
}

// ---- the bar

Ref<RuzivevedoFatigueDef> UiBoatMainFull::FatigueRow() const {
    return _ruzivevedoModule->GetFatigueDef(itemSelected->ItemId, itemSelected->FatigueLevel);
}

float UiBoatMainFull::RestedShare(float levelsOver) const {
    if (!itemSelected->FatigueLevel || !FatigueRow()) return 1;
    return 1 - (static_cast<float>(itemSelected->FatigueLevel) - levelsOver) /
                   static_cast<float>(_ruzivevedoModule->GetMaxFatigue(itemSelected->ItemId));
}

float UiBoatMainFull::CalculatePercentTime() const {
    Ref<RuzivevedoFatigueDef> row = FatigueRow();
    return RestedShare(row && row->Time ? (static_cast<float>(row->Time) - static_cast<float>(timeRepair)) /
                                              static_cast<float>(row->Time)
                                        : 0);
}

void UiBoatMainFull::SetBar(float share) {
    if (_boatStrenghtFill) {
        _boatStrenghtFill->SetFill(share);
        _boatStrenghtFill->SetColour(share < 1 ? changeColor : defaultColor);
    }
    if (_boatImage) _boatImage->SetFill(share);
}
void UiBoatMainFull::ShowProgress() { SetBar(CalculatePercentTime()); }

void UiBoatMainFull::ShowReward(float coefficient) {
    float more = coefficient - 1;
    SetText(_boatXpValue, Format("{:+}%", static_cast<int>(std::nearbyint(more * 100))));
    if (_boatXpValue) _boatXpValue->SetColour(more < 1 ? changeColor : defaultColor);
}

// The label rides on the end of the bar and stays readable at its beginning.
void UiBoatMainFull::SetPositoinXpPanel(float share) {
    if (!_xpPanel) return;
    constexpr float least = -290;
    float width = _xpPanel->Width(), right = share > 0.25f ? wightParent * share - wightParent : least;
    _xpPanel->SetUpperRightOffset({right, _xpPanel->UpperRightOffset().y});
    _xpPanel->SetLowerLeftOffset({right - width, _xpPanel->LowerLeftOffset().y});
}

// ---- repair

void UiBoatMainFull::StopCountdown() {
    _countdown.Stop();
    fullTimeRepair = timeRepair = 0;
}

void UiBoatMainFull::ShowServiseable(bool isRested) {
    if (_boatServiseableInfo) _boatServiseableInfo->SetActive(isRested);
    if (_boatRestoreButton) _boatRestoreButton->Owner().SetActive(!isRested);
}

void UiBoatMainFull::SetRestoreButton() {
    StopCountdown();
    if (!_boatRestoreButton && !_boatServiseableInfo) return;
    if (itemSelected->FatigueLevel == 0 || !FatigueRow()) return ShowServiseable(true);
    ShowRepairSign();
    ShowServiseable(false);
    fullTimeRepair = _ruzivevedoModule->GetFullRepairTime(itemSelected);
    timeRepair = _ruzivevedoModule->GetLevelRepairTime(itemSelected);
    if (timeRepair < 1) return SetViewAfterRestore();
    _countdown = StartRoutine(Countdown());
}

bool UiBoatMainFull::HasFreeRepair() const {
    return _ruzivevedoModule->GetAdsCooldown(_sharedTime->Now()).Ticks <= 0 && _adsManager->IsReady("rewardedVideo");
}

void UiBoatMainFull::ShowRepairSign() {
    if (_imageButton) _imageButton->SetSprite(HasFreeRepair() ? _adsSprite : _moneySprite);
}

// A video may be ready only some time after the start.
engine::Routine UiBoatMainFull::Countdown() {
    while (fullTimeRepair > 0) {
        ShowRepairSign();
        SetText(_boatTimeRestoreText, FormatTime::Clock(TimeSpan::FromSeconds(fullTimeRepair)));
        ShowProgress();
        fullTimeRepair--;
        timeRepair--;
        co_await engine::Seconds(1);
    }
    SetViewAfterRestore();
}

void UiBoatMainFull::SetViewAfterRestore() {
    SetBar(1);
    SetPositoinXpPanel(1);
    // After a countdown the boat's record still has its old level: only the next command recalculates it.
    Ref<RuzivevedoFatigueDef> rested = _ruzivevedoModule->GetFatigueDef(itemSelected->ItemId, 0);
    ShowReward(rested ? rested->Reward : 1);
    ShowServiseable(true);
}

void UiBoatMainFull::OnUpdateRestore(int32_t slot) {
    if (!itemSelected || slot != _ruzivevedoModule->GetRuzivevedOlot(itemSelected)) return;
    StopCountdown();
    itemSelected = _ruzivevedoModule->GetSubmarine(slot);
    SetViewAfterRestore();
}

List<Ref<PriceDef>> UiBoatMainFull::GetRepairPrice() const {
    auto hard = New<PriceDef>({.CurrencyType = MoneyType::MoneyTypeReal}),
         soft = New<PriceDef>({.CurrencyType = MoneyType::MoneyTypeIngame});
    for (const Ref<RuzivevedoFatigueDef>& row : _ruzivevedoModule->GetFatigueDefs(itemSelected)) {
        const Ref<PriceDef>* price = _definitions->PriceDefDict.Find(row->PriceId);
        if (!price) continue;
        if ((*price)->CurrencyType == MoneyType::MoneyTypeReal) hard->CurrencyAmount += (*price)->CurrencyAmount;
        if ((*price)->CurrencyType == MoneyType::MoneyTypeIngame) soft->CurrencyAmount += (*price)->CurrencyAmount;
    }
    return {hard, soft};
}

void UiBoatMainFull::OnButtonClick() {
    if (!itemSelected) return;
    if (HasFreeRepair()) return OnFreeFatigueClicked(itemSelected);
    Ref<PriceDef> hard = GetRepairPrice()[0];
    String description =
        _localization->Format("FatigueResetDescription", {Format("{}", hard->CurrencyAmount),
                                                          _localization->Get(String(EnumText(hard->CurrencyType)))});
    MessageBoxScreen::Show({.Caption = _localization->Get("Ships/" + itemSelected->ItemId),
                            .Description = description,
                            .ButtonALabel = _localization->Get("OK"),
                            .ButtonBLabel = _localization->Get("CANCEL"),
                            .ButtonAAction = Bound(this, [this] { OnTryToResetFatigue(); })});
}

void UiBoatMainFull::OnTryToResetFatigue() {
    if (!itemSelected) return;
    for (const Ref<PriceDef>& price : GetRepairPrice())
        if (!_moneyModule->EnoughMoney(price)) return static_cast<void>(MessageBoxScreen::ShowNotEnoughMoney(*price));
    ResetFatigue(false);
}

void UiBoatMainFull::OnFreeFatigueClicked(const Ref<SubmarineItem>& item) {
    if (!_adsManager->IsReady("rewardedVideo")) return;
    itemSelected = item;
    _adsManager->ShowAd(Bound(this,
                              [this] {
                                  SharedLogicCommand::RuzivevedoModule::SetAdsTimeStamp();
                                  ResetFatigue(true);
                              }),
                        "rewardedVideo");
}

void UiBoatMainFull::ResetFatigue(bool free) {
    StopCountdown();
    SharedLogicCommand::RuzivevedoModule::ResetFatigue(_ruzivevedoModule->GetRuzivevedOlot(itemSelected), free);
}

// ---- help

void UiBoatMainFull::OnDescriptionClick() {
    MessageBoxScreen::Show({.Caption = _localization->Get("FatigueBoat"),
                            .Description = _localization->Get("FatigueBoatDescription"),
                            .ButtonALabel = _localization->Get("OK")});
}

void UiBoatMainFull::OnDaylyBonusClick() {
    if (!itemSelected) return;
    String description = _localization->Get("DailyBonusDescription");
    if (_ruzivevedoModule->HasSubmarineDailyBonus(itemSelected)) {
        description = description + _localization->Get("NoBonusBoatDescription");
    } else {
        DateTime now = _sharedTime->Now();
        description = description + _localization->Get("HasBonusBoatDescription") +
                      FormatTime::Clock(now.AddHours(24).Date() - now);
    }
    MessageBoxScreen::Show({.Caption = _localization->Get("DailyBonus"),
                            .Description = description,
                            .ButtonALabel = _localization->Get("OK")});
}

} // namespace Keldrath
