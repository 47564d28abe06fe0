// The settings' section for the controls of a battle: layout, aim button, camera, sensitivity and four switches.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/battle/controls/ControlsUtilities.h"

namespace engine {
class Image;
class Slider;
class Toggle;
} // namespace engine

// Ties a toggle to the preset that it chooses.
template <class Preset> class PresetToggle : public engine::Behaviour {
public:
    Preset PresetId() const { return _presetId; }
    const Ref<engine::Toggle>& Toggle() const { return _toggle; }

protected:
    // Starts as the enum's zero value; the component's field list names it, so each toggle can be
    // given its own.
    Preset _presetId{};
    Ref<engine::Toggle> _toggle;
};
// Real classes and not aliases, because each needs a name of its own to be registered as a
// component.
class ControlPresetsToggle : public PresetToggle<PlayerControlsPresetId> {};
class AimButtonPresetsToggle : public PresetToggle<AimButtonPresetId> {};
class CamPresetsToggle : public PresetToggle<CamPresetId> {};

class MainMenuUiSettingsControl : public engine::Behaviour {
public:
    // The four switches read the stored value and write its opposite. They leave the images alone,
    // since OnFrame shows the new state.
    void ToogleAutoAim() { ControlsUtilities::SetAutoAim(!ControlsUtilities::AutoAim()); }
    void ToogleAutoAcceleration() { ControlsUtilities::SetAcceleration(!ControlsUtilities::Acceleration()); }
    void ToggleSonarSettings() { ControlsUtilities::SetSonarSettings(!ControlsUtilities::SonarSettings()); }
    void ToggleCollisionSettings() { ControlsUtilities::SetCollisionSettings(!ControlsUtilities::CollisionSettings()); }
    void OnSensitivityChanged();
    void OnControlsPresetChanged();
    void OnAimPresetChanged();
    void OnCamPresetChanged();

    // These three go from the stored settings to the toggles, the opposite way to the handlers
    // above, so a new value must be stored before they are called.
    void UpdateControlsPresetToggles();
    void UpdateAimButtonPresetToggles();
    void UpdateCamPresetToggles();

protected:
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    // Its order must match the pictures below, as both are walked with one index.
    std::vector<Ref<ControlPresetsToggle>> _controlsPresetToggles;
    std::vector<Ref<engine::Object>> _controlsPresetMaps; // a picture for each of those
    std::vector<Ref<AimButtonPresetsToggle>> _aimButtonsPresetToggles;
    std::vector<Ref<CamPresetsToggle>> _camPresetsToggles;
    Ref<engine::Slider> _sensitivitySlider;
    // Each is enabled while its setting is on.
    Ref<engine::Image> _aimToggleImage, _accelerationToggleImage, _sonarToggleImage, _CollisionToggleImage;
    // The preset in force when the section was last enabled; the initial value is overwritten
    // then, before OnDisabled compares it.
    CamPresetId _lastCamPresetId = CamPresetId::A;
};
