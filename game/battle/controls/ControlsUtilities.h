// The player's control settings. Every setter saves at once; `LoadSettings` needs the profile.
#pragma once

#include "game/battle/vessels/CameraSettings.h"

ENUM_HERE(PlayerControlsPresetId, Undef = -1, Default = 0, Classic = 1, Joystick = 2, Slider = 3)
ENUM_HERE(AimButtonPresetId, Down, Middle, Left)

class ControlsUtilities {
public:
    static void LoadSettings();

    static bool SonarSettings();
    static bool CollisionSettings(); // a collision stops the throttle
    static float Sensitivity();      // of looking around
    static bool AutoAim();           // the view stays on the target
    static bool Acceleration();      // fast swipes turn the view further
    static PlayerControlsPresetId ControlsPresetId();
    static ::AimButtonPresetId AimButtonPresetId();
    static ::CamPresetId CamPresetId();

    static void SetSonarSettings(bool on);
    static void SetCollisionSettings(bool on);
    static void SetSensitivity(float sensitivity);
    static void SetAutoAim(bool on);
    static void SetAcceleration(bool on);
    static void SetControlsPresetId(PlayerControlsPresetId id);
    static void SetAimButtonPresetId(::AimButtonPresetId id);
    static void SetCamPresetId(::CamPresetId id);

    static void SaveSonarSettings();
    static void SaveCollisionSettings();
    static void SaveSensitivity();
    static void SaveAutoAimSetting();
    static void SaveAccelerationSetting();
    static void SaveControlsPreset();
    static void SaveAimButtonPreset();
    static void SaveCamPreset();
};
