#include "game/battle/hud/controls/UIPlayerControlsPreset.h"

#include "engine/input/Input.h"
#include "engine/maths/Maths.h"
#include "engine/maths/Smooth.h"
#include "engine/ui/widgets/Text.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/analytics/GameStatistics.h"
#include "game/analytics/StatisticTracker.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/controls/SimpleJoystick.h"
#include "game/battle/controls/SlidersControl.h"
#include "game/battle/hud/controls/DirectionButton.h"
#include "game/battle/hud/controls/UIButtonAbility.h"
#include "game/battle/hud/controls/UIMovementButton.h"
#include "game/battle/hud/controls/UIThrottleSwitch.h"
#include "game/battle/hud/controls/VerticalThrottleControl.h"
#include "game/battle/player/PlayerController.h"

COMPONENT(UIPlayerControlsPreset, FIELD(_presetId), FIELD(ThrottleControls), FIELD(_upButtonTutorialHighlight),
          FIELD(_specialWeaponTutorialHighlight), FIELD(_transmissionText), FIELD(_upButton), FIELD(_downButton),
          FIELD(_upSideButton), FIELD(_downSideButton), FIELD(_leftButton), FIELD(_rightButton),
          FIELD(_autopilotToggle), FIELD(_abilityButton), FIELD(_aimButton), FIELD(_joystick), FIELD(_verticalThrottle),
          FIELD(_slidersControl), FIELD(_throttleDefault), FIELD(_throttleAlternative), HANDLER(OnButtonTransmissionUp),
          HANDLER(OnButtonTransmissionDown))

namespace {

constexpr float NearSpawnPoint = 50;

// Shows or hides those of the controls that the layout has.
template <class... Controls> void ShowControls(bool shown, const Ref<Controls>&... controls) {
    auto show = [shown]<class T>(const Ref<T>& control) {
        if (!control) return;
        if constexpr (std::is_same_v<T, engine::Object>)
            control->SetActive(shown);
        else
            control->Owner().SetActive(shown);
    };
    (show(controls), ...);
}

float FirstNotAtRest(float stick, float slider, float buttons, const char* keys) {
    for (float axis : {stick, slider, buttons})
        if (!engine::Same(axis, 0)) return axis;
    return engine::Input::Axis(keys);
}

// 1 while the first is held, else -1 while the second is.
float ButtonsAxis(const Ref<DirectionButton>& first, const Ref<DirectionButton>& second) {
    if (!first || !second) return 0;
    return first->pressing ? 1.f : second->pressing ? -1.f : 0.f;
}

} // namespace

void UIPlayerControlsPreset::OnEnabled() {
    if (_autopilotToggle)
        _autopilotToggle->OnChange.Subscribe(this, &UIPlayerControlsPreset::HandleAutopilotButtonPressed);
    ResetButtons();
}

void UIPlayerControlsPreset::OnDisabled() {
    if (_autopilotToggle) _autopilotToggle->OnChange.Unsubscribe(this);
}

void UIPlayerControlsPreset::SetPlayerInput(const Ref<PlayerInput>&, const Ref<PlayerMovement>& movement) {
    _playerMovement = movement;
}

void UIPlayerControlsPreset::SetThrottleStyle(ThrottleStyle style) {
    ShowControls(style == ThrottleStyle::Default, _throttleDefault);
    ShowControls(style == ThrottleStyle::Alternative, _throttleAlternative);
}

// ---- steering

float UIPlayerControlsPreset::GetHorizontalAxis() const {
    if (_movementHidden || _xAxisLocked) return 0;
    return FirstNotAtRest(_joystick ? _joystick->GetDirection().x : 0,
                          _slidersControl ? _slidersControl->GetHorizontalAxis() : 0,
                          -ButtonsAxis(_leftButton, _rightButton), "Horizontal");
}

float UIPlayerControlsPreset::GetVerticalAxis() const {
    if (_movementHidden || _yAxisLocked) return 0;
    return FirstNotAtRest(_joystick ? _joystick->GetDirection().y : 0,
                          _slidersControl ? _slidersControl->GetVerticalAxis() : 0,
                          ButtonsAxis(_upSideButton, _downSideButton), "Jump");
}

void UIPlayerControlsPreset::OnButtonTransmissionUp() { _playerMovement->TransmissionUp(); }
void UIPlayerControlsPreset::OnButtonTransmissionDown() { _playerMovement->TransmissionDown(); }

void UIPlayerControlsPreset::OnFrame() {
    if (!_playerMovement) return;
    if (!_verticalThrottle) ShowGear();
    if (GetAutopilotToggleState()) CountAutopilotTime();
}

void UIPlayerControlsPreset::ShowGear() {
    float throttle = _playerMovement->GetNormalizedShipSpeed();
    if (int gear = _playerMovement->GetCurrentTransmissionIndex() - 1; _transmissionText && _gear.Becomes(gear)) {
        _transmissionText->SetText(Format("{}", gear));
        _transmissionText->SetColour(throttle < 0 ? Colour::Hex(0xFF5A50) : Colour());
    }
    _transmissionLerp = engine::Smooth(_transmissionLerp, throttle, _transmissionLerpRef, 1);
    if (_upButton) _upButton->SetValue(std::max(_transmissionLerp, 0.f));
    if (_downButton) _downButton->SetValue(std::max(-_transmissionLerp, 0.f));
}

// ---- the autopilot

bool UIPlayerControlsPreset::GetAutopilotToggleState() {
    if (!_autopilotToggle || !_autopilotToggle->On()) return false;
    bool onThrottle = _verticalThrottle && _verticalThrottle->Pressed();
    if (onThrottle || GetHorizontalAxis() != 0 || GetVerticalAxis() != 0) _autopilotToggle->SetOn(false);
    return _autopilotToggle->On();
}

void UIPlayerControlsPreset::SetAutopilotState(bool on) {
    if (!_autopilotToggle || on == GetAutopilotToggleState()) return;
    _autopilotToggle->SetOn(on);
    HandleAutopilotButtonPressed(on); // the toggle has reported it too; the statistics count both
}

void UIPlayerControlsPreset::SetAutopilotActive(bool usable) {
    if (_autopilotToggle) _autopilotToggle->SetInteractable(usable);
}

void UIPlayerControlsPreset::HandleAutopilotButtonPressed(bool on) {
    if (on && _slidersControl) _slidersControl->Reset(); // they stay where they are put, and would end it at once
    if (!_playerMovement || !_playerMovement->Player()) return;
    const PlayerController& player = *_playerMovement->Player();
    const Ref<engine::Transform>& spawn = player.GetSpawnPoint();
    bool atSpawn = spawn && Distance(spawn->Position(), player.Place().Position()) < NearSpawnPoint;
    Keldrath::GameStatistics::OnAutopilotButton(!!player.CurrentCapturePoint(), atSpawn, on);
}

void UIPlayerControlsPreset::CountAutopilotTime() {
    AutopilotTime += engine::Time::Delta;
    int seconds = engine::RoundToInt(AutopilotTime);
    if (std::exchange(_lastSendSeconds, seconds) != seconds) _statisticTracker->AddStatisticValue("AUTOPILOT_TIME", 1);
}

// ---- for tutorials

void UIPlayerControlsPreset::HideAll() {
    if (_autopilotToggle) _autopilotToggle->SetOn(false);
    SetMovementShown(false);
    SetEngineShown(false);
    ShowControls(false, _aimButton, _autopilotToggle, _abilityButton);
}

void UIPlayerControlsPreset::SetMovementShown(bool shown) {
    _movementHidden = !shown;
    ShowControls(shown, _joystick, _slidersControl, _upSideButton, _downSideButton, _leftButton, _rightButton);
}

void UIPlayerControlsPreset::SetEngineShown(bool shown) {
    _engineHidden = !shown;
    ShowControls(shown, _upButton, _downButton, _transmissionText, ThrottleControls);
}

void UIPlayerControlsPreset::ShowAimControls() { ShowControls(true, _aimButton); }
void UIPlayerControlsPreset::ShowAutoPilotToggle() { ShowControls(true, _autopilotToggle); }
void UIPlayerControlsPreset::SetAbilityVision(bool shown) { ShowControls(shown, _abilityButton); }

void UIPlayerControlsPreset::SetJoystickAxisLocked(bool x, bool y) {
    _xAxisLocked = x, _yAxisLocked = y;
    if (_joystick) _joystick->SetAxisLocked(x, y);
}

void UIPlayerControlsPreset::ResetButtons() {
    for (const auto& button : {_upSideButton, _downSideButton, _leftButton, _rightButton})
        if (button) button->Clear();
    if (_joystick) _joystick->Reset();
    if (_slidersControl) _slidersControl->Reset();
}
