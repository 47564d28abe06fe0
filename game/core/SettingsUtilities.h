// The older choice of drawing quality and frame rate, which travels with the profile. GraphicsController is the one
// that the settings screen uses.
#pragma once

class SettingsUtilities {
public:
    static constexpr const char* QUALITY_SETTINGS = "QUALITY_SETTINGS";
    static constexpr const char* QUALITY_TARGET_FPS = "QUALITY_TARGET_FPS";

    static bool Target30FPS() { return _target30FPS; }
    static void SetTarget30FPS(bool limited);
    static void SetQualityLevel(int index);
    static void UpdateShaderLOD();
    static void SaveQualitySettings();
    static void SaveFrameRateSettings();
    static void LoadQualitySettings();

private:
    static inline bool _target30FPS = false;
};
