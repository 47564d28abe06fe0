// Holds the layouts of the steering controls on the panel "Player", shows the one that the player chose, and answers
// PlayerInput with its axes.
#pragma once

#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/hud/HudParts.h"
#include "sharedlogic/tables/TableEnums.h"

class PlayerInput;
class PlayerMovement;
class UIPlayerControlsPreset;

class UIPlayerControls : public engine::Behaviour {
public:
    Ref<UIPlayerControlsPreset> ActivePreset; // none until one matches

    void SetPlayerInput(const Ref<PlayerInput>& input, const Ref<PlayerMovement>& movement,
                        PlayerControlsPresetId presetId, AimButtonPresetId aimButtonPresetId);
    void SetThrottleStyle(S::ThrottleStyle style);

    float GetHorizontalAxis() const; // -1 to 1
    float GetVerticalAxis() const;
    bool IsAutopilotActive() const; // steering by hand ends it
    float GetAutopilotTime() const;

private:
    std::vector<Ref<UIPlayerControlsPreset>> _controlPresets;
    std::vector<Ref<engine::Object>> _aimButtonPresets; // by AimButtonPresetId
};
