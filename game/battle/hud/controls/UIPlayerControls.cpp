#include "game/battle/hud/controls/UIPlayerControls.h"

#include "game/battle/hud/controls/UIPlayerControlsPreset.h"

COMPONENT(UIPlayerControls, FIELD(_controlPresets), FIELD(_aimButtonPresets))

void UIPlayerControls::SetPlayerInput(const Ref<PlayerInput>& input, const Ref<PlayerMovement>& movement,
                                      PlayerControlsPresetId presetId, AimButtonPresetId aimButtonPresetId) {
    for (const Ref<UIPlayerControlsPreset>& preset : _controlPresets) {
        bool chosen = preset->PresetId() == presetId;
        preset->SetActive(chosen);
        if (!chosen) continue;
        ActivePreset = preset;
        preset->SetPlayerInput(input, movement);
    }
    for (int i = 0; i < std::ssize(_aimButtonPresets); i++)
        _aimButtonPresets[i]->SetActive(i == static_cast<int>(aimButtonPresetId));
}

void UIPlayerControls::SetThrottleStyle(S::ThrottleStyle style) {
    if (ActivePreset) ActivePreset->SetThrottleStyle(style);
}

float UIPlayerControls::GetHorizontalAxis() const { return ActivePreset ? ActivePreset->GetHorizontalAxis() : 0; }
float UIPlayerControls::GetVerticalAxis() const { return ActivePreset ? ActivePreset->GetVerticalAxis() : 0; }
bool UIPlayerControls::IsAutopilotActive() const { return ActivePreset && ActivePreset->GetAutopilotToggleState(); }
float UIPlayerControls::GetAutopilotTime() const { return ActivePreset ? ActivePreset->AutopilotTime : 0; }
