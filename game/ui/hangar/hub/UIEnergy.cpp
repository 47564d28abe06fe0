#include "game/ui/hangar/hub/UIEnergy.h"

#include "game/core/FormatTime.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/ui/play/MainMenuUiPlayGamePanelBehaviour.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath {

COMPONENT(UIEnergy, FIELD(_countText), FIELD(_timeText), FIELD(_restoreButton), FIELD(_timeIcon), FIELD(_timePanel),
          FIELD(defaultColor), FIELD(changeColor), FIELD(_energyType), FIELD(_playButton))

void UIEnergy::OnCreated() {
    if (_restoreButton) _restoreButton->OnClick.Subscribe(this, &UIEnergy::OnRestoreClick);
}

void UIEnergy::OnEnabled() {
    Read();
    Draw();
    if (currEnergy < maxEnergy) _countdown = StartRoutine(Countdown());
}
void UIEnergy::OnDisabled() {
    if (_restoreButton) _restoreButton->Owner().SetActive(false);
    LetPlay(true);
    _countdown.Stop();
}

void UIEnergy::LetPlay(bool isOn) {
    if (!_playButton) return;
    auto panel = Find<MainMenuUiPlayGamePanelBehaviour>(engine::Up, engine::AlsoInactive);
    if (isOn)
        panel->SetEnablePlayMode();
    else
        panel->SetDisablePlayMode(Bound(this, [this] { OnRestoreClick(); }));
    _playButton->SetAmount(isOn ? 0 : 1);
}

void UIEnergy::Read() {
    DateTime now = _sharedTime->Now();
    currEnergy = _energyModule->GetCurrentAmount(_energyType, now);
    maxEnergy = _energyModule->MaxEnergy(_energyType);
    _secondsLeft =
        currEnergy < maxEnergy ? static_cast<int>(_energyModule->SpanToNextRefill(_energyType, now).TotalSeconds()) : 0;
}

void UIEnergy::Draw() {
    bool isFull = currEnergy >= maxEnergy;
    _countText->SetText(Format("{}/{}", currEnergy, maxEnergy));
    _countText->SetColour(isFull ? changeColor : defaultColor);
    if (_restoreButton) _restoreButton->Owner().SetActive(currEnergy < 1);
    LetPlay(currEnergy > 0);
    if (!_timeText) return;
    _timeText->SetText(FormatTime::Format(TimeSpan::FromSeconds(std::max(_secondsLeft, 0))));
    for (const Ref<engine::Object>& part : {Ref<engine::Object>(&_timeText->Owner()), _timePanel, _timeIcon})
        if (part) part->SetActive(!isFull);
}

// By the clock: the machine may have slept meanwhile.
engine::Routine UIEnergy::Countdown() {
    while (currEnergy < maxEnergy) {
        co_await engine::Seconds(1);
        Read();
        Draw();
    }
}

void UIEnergy::OnRestoreClick() {
    Ref<PriceDef> price = _energyModule->GetRestorePriceForType(_energyType);
    String description = _localization->Format(
        "energy_restore_description",
        {Format("{}", price->CurrencyAmount), _localization->Get(String(EnumText(price->CurrencyType)))});
    auto restore = [this, price] {
        if (_moneyModule->EnoughMoney(price))
            RestoreFullEnergy();
        else
            MessageBoxScreen::ShowNotEnoughMoney(*price);
    };
    MessageBoxScreen::Show({.Caption = _localization->Get("energy_restore_caption"),
                            .Description = description,
                            .ButtonALabel = _localization->Get("OK"),
                            .ButtonBLabel = _localization->Get("CANCEL"),
                            .ButtonAAction = Bound(this, restore)});
}

void UIEnergy::RestoreFullEnergy() {
    if (!Enabled() || !Owner().IsActiveInHierarchy()) return;
    Log::Info("UIEnergy : RestoreFullEnergy - {}", EnumText(_energyType));
    _countdown.Stop();
    SharedLogicCommand::EnergyModule::BuyFullEnergy(_energyType, _sharedTime->Now().Ticks());
    Read();
    Draw();
}

} // namespace Keldrath
