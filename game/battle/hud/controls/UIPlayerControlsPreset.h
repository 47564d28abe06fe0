// One layout of the steering controls: a stick, sliders or four buttons, a lever or gear buttons, and the autopilot.
// A layout has only some of them; the rest is skipped. Tutorials show and lock them one by one.
#pragma once

#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/hud/HudParts.h"
#include "sharedlogic/tables/TableEnums.h"

class DirectionButton;
class PlayerInput;
class PlayerMovement;
class SimpleJoystick;
class SlidersControl;
class StatisticTracker;
class UIButtonAbility;
class UIMovementButton;
class UIThrottleSwitch;
class VerticalThrottleControl;

class UIPlayerControlsPreset : public engine::Behaviour {
public:
    using ThrottleStyle = S::ThrottleStyle;

    Ref<engine::Object> ThrottleControls;
    Ref<engine::UiTransform> _upButtonTutorialHighlight, _specialWeaponTutorialHighlight;
    float AutopilotTime = 0; // seconds

    PlayerControlsPresetId PresetId() const { return _presetId; }
    void SetActive(bool active) { Owner().SetActive(active); }
    void SetPlayerInput(const Ref<PlayerInput>& input, const Ref<PlayerMovement>& movement);
    void SetThrottleStyle(ThrottleStyle style);

    float GetHorizontalAxis() const; // of the first control that is not at rest; keys come last
    float GetVerticalAxis() const;
    void OnButtonTransmissionUp();
    void OnButtonTransmissionDown();

    bool GetAutopilotToggleState(); // switches it off when the player steers
    void SetAutopilotState(bool on);
    void SetAutopilotActive(bool usable);

    void HideAll();
    void ShowMovementControls() { SetMovementShown(true); }
    void ShowEngineControls() { SetEngineShown(true); }
    void ShowAimControls();
    void ShowAutoPilotToggle();
    void SetAbilityVision(bool shown);
    void SetJoystickAxisLocked(bool x, bool y);
    bool IsEngineHidden() const { return _engineHidden; }
    void ResetButtons();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void SetMovementShown(bool shown);
    void SetEngineShown(bool shown);
    void ShowGear();
    void CountAutopilotTime();
    void HandleAutopilotButtonPressed(bool on);

    // Set in the template.
    PlayerControlsPresetId _presetId = PlayerControlsPresetId::Default;
    Ref<engine::Text> _transmissionText;
    Ref<UIMovementButton> _upButton, _downButton;
    Ref<DirectionButton> _upSideButton, _downSideButton, _leftButton, _rightButton;
    Ref<engine::Toggle> _autopilotToggle;
    Ref<UIButtonAbility> _abilityButton;
    Ref<engine::Object> _aimButton;
    Ref<SimpleJoystick> _joystick;
    Ref<VerticalThrottleControl> _verticalThrottle;
    Ref<SlidersControl> _slidersControl;
    Ref<UIThrottleSwitch> _throttleDefault, _throttleAlternative;

    Ref<PlayerMovement> _playerMovement;
    Service<StatisticTracker> _statisticTracker;
    LastShown<int> _gear;
    float _transmissionLerp = 0, _transmissionLerpRef = 0;
    int _lastSendSeconds = 0;
    bool _movementHidden = false, _engineHidden = false, _xAxisLocked = false, _yAxisLocked = false; // the keys too
};
