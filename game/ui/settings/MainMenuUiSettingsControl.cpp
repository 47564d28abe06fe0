/*
 * Connects the control settings with their widgets; ControlsUtilities holds the values and this
 * section only reads and writes them. Presets go through two helpers: one stores the id of the
 * toggle that is on, the other marks the toggle of the stored id. The four switches work
 * differently: a press only flips the stored value, and OnFrame brings the images in line with it.
 * The camera preset is also remembered on enabling, so that a change can be reported on disabling.
 */
#include "game/ui/settings/MainMenuUiSettingsControl.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"
#include "game/analytics/GameStatistics.h"

COMPONENT(ControlPresetsToggle, FIELD(_presetId), FIELD(_toggle))
COMPONENT(AimButtonPresetsToggle, FIELD(_presetId), FIELD(_toggle))
COMPONENT(CamPresetsToggle, FIELD(_presetId), FIELD(_toggle))
COMPONENT(MainMenuUiSettingsControl, FIELD(_controlsPresetToggles), FIELD(_controlsPresetMaps),
          FIELD(_aimButtonsPresetToggles), FIELD(_camPresetsToggles), FIELD(_sensitivitySlider), FIELD(_aimToggleImage),
          FIELD(_accelerationToggleImage), FIELD(_sonarToggleImage), FIELD(_CollisionToggleImage),
          HANDLER(ToogleAutoAim), HANDLER(ToogleAutoAcceleration), HANDLER(ToggleSonarSettings),
          HANDLER(ToggleCollisionSettings), HANDLER(OnSensitivityChanged), HANDLER(OnControlsPresetChanged),
          HANDLER(OnAimPresetChanged), HANDLER(OnCamPresetChanged))

namespace {

template <class Presets, class Id> void StoreChosenPreset(const Presets& presets, void (*store)(Id)) {
    auto chosen = std::ranges::find_if(presets, [](const auto& preset) { return preset->Toggle()->On(); });
    // With no toggle on nothing is stored, and the earlier preset stays in force.
    if (chosen != presets.end()) store((*chosen)->PresetId());
}

// Their group switches the others off.
template <class Presets, class Id> void MarkPreset(const Presets& presets, Id current) {
    // An id that no toggle carries leaves the group as it was.
    for (const auto& preset : presets)
        if (preset->PresetId() == current) preset->Toggle()->SetOn(true);
}

} // namespace

void MainMenuUiSettingsControl::OnEnabled() {
    UpdateControlsPresetToggles();
    UpdateAimButtonPresetToggles();
    UpdateCamPresetToggles();
    // The starting point for OnDisabled, so it must be taken anew at each opening, before the
    // player can change anything.
    _lastCamPresetId = ControlsUtilities::CamPresetId();
    // Called by hand so that the switches are right at once and not only after the next frame.
    OnFrame();
}

void MainMenuUiSettingsControl::OnStarted() { _sensitivitySlider->SetValue(ControlsUtilities::Sensitivity()); }

void MainMenuUiSettingsControl::OnDisabled() {
    // Only the net change counts: going from one preset to another and back while the section is
    // open reports nothing.
    if (CamPresetId now = ControlsUtilities::CamPresetId(); now != _lastCamPresetId)
        Keldrath::GameStatistics::OnCameraPresetChanged(EnumText(now));
}

void MainMenuUiSettingsControl::OnFrame() {
    // Read again in each frame, so a value changed elsewhere shows as well, and the switches'
    // handlers need not touch the images.
    _aimToggleImage->SetEnabled(ControlsUtilities::AutoAim());
    _accelerationToggleImage->SetEnabled(ControlsUtilities::Acceleration());
    _sonarToggleImage->SetEnabled(ControlsUtilities::SonarSettings());
    _CollisionToggleImage->SetEnabled(ControlsUtilities::CollisionSettings());
}

void MainMenuUiSettingsControl::OnSensitivityChanged() {
    ControlsUtilities::SetSensitivity(_sensitivitySlider->Value());
}

void MainMenuUiSettingsControl::OnControlsPresetChanged() {
    StoreChosenPreset(_controlsPresetToggles, ControlsUtilities::SetControlsPresetId);
    // Needed here because the picture of the layout has to follow the choice; the aim and camera
    // presets have no pictures to change.
    UpdateControlsPresetToggles();
}

void MainMenuUiSettingsControl::OnAimPresetChanged() {
    StoreChosenPreset(_aimButtonsPresetToggles, ControlsUtilities::SetAimButtonPresetId);
}

void MainMenuUiSettingsControl::OnCamPresetChanged() {
    StoreChosenPreset(_camPresetsToggles, ControlsUtilities::SetCamPresetId);
}

void MainMenuUiSettingsControl::UpdateControlsPresetToggles() {
    PlayerControlsPresetId current = ControlsUtilities::ControlsPresetId();
    // With no layout chosen yet, toggles and pictures stay as they are.
    if (current == PlayerControlsPresetId::Undef) return;
    // Toggles and pictures are paired by position, so the shorter list sets the end: with three
    // toggles and two pictures the third toggle is not looked at.
    for (size_t i = 0; i < std::min(_controlsPresetToggles.size(), _controlsPresetMaps.size()); i++) {
        bool chosen = _controlsPresetToggles[i]->PresetId() == current;
        // Set for each pair, so the picture of the former layout is hidden as the new one appears.
        _controlsPresetMaps[i]->SetActive(chosen);
        if (chosen) _controlsPresetToggles[i]->Toggle()->SetOn(true);
    }
}

void MainMenuUiSettingsControl::UpdateAimButtonPresetToggles() {
    MarkPreset(_aimButtonsPresetToggles, ControlsUtilities::AimButtonPresetId());
}

void MainMenuUiSettingsControl::UpdateCamPresetToggles() {
    MarkPreset(_camPresetsToggles, ControlsUtilities::CamPresetId());
}
