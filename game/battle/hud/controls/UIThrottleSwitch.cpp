#include "game/battle/hud/controls/UIThrottleSwitch.h"

#include "engine/maths/Maths.h"
#include "engine/sound/Sound.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/EventManager.h"

COMPONENT(UIThrottleSwitch, FIELD(_throttleSlider), FIELD(_visualThrottleSlider), FIELD(_enabledColor),
          FIELD(_disabledColor), FIELD(_speedTexts), FIELD(_speedValue))

void UIThrottleSwitch::OnStarted() {
    _throttleSlider->OnChange.Subscribe(this, &UIThrottleSwitch::OnThrottleClick);
    EventManager::TriggerEvent("GameStarted");
}

void UIThrottleSwitch::OnThrottleClick(float value) {
    if (_following) return;
    int step = static_cast<int>(value);
    EventManager::TriggerEvent("ChangeSpeedTrigger");
    if (const Ref<PlayerController>& player = PlayerController::GlobalPlayer)
        player->Movement()->SetThrusterValue(step >= -1 && step <= 2 ? 0.5f * static_cast<float>(step) : 0, false);
    MarkStep(step);
    engine::Sound::Play("weapon_change");
}

void UIThrottleSwitch::MarkStep(int step) {
    _lastThrottle = step + 1;
    for (int i = 0; i < std::ssize(_speedTexts); i++)
        SetThrusterTextColor(*_speedTexts[i], i == _lastThrottle ? _enabledColor : _disabledColor);
}

void UIThrottleSwitch::SetThrusterTextColor(engine::Text& label, Colour colour) { label.SetColour(colour); }

void UIThrottleSwitch::OnFrame() {
    if (!PlayerController::GlobalPlayer) return;
    const PlayerMovement& movement = *PlayerController::GlobalPlayer->Movement();
    int step = movement.GetCurrentTransmissionIndex() - 1;
    _visualThrottleSlider->SetValue(static_cast<float>(step));
    if (step + 1 != _lastThrottle) {
        _following = true;
        _throttleSlider->SetValue(static_cast<float>(step));
        _following = false;
        MarkStep(step);
    }
    int tenths = engine::RoundToInt(movement.GetSpeed());
    if (_tenths.Becomes(tenths)) _speedValue->SetText(Format("{:.1f}", tenths / 10.0));
}
