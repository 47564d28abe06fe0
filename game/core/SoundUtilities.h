// The three volumes of the settings screen, as positions of its sliders from 0 to 1. They stay on the device, in
// decibels. A position that was loaded as silent reads as -80.
#pragma once

class SoundUtilities {
public:
    static constexpr const char* MASTER_VOLUME_SETTINGS = "MASTER_VOLUME_SETTINGS";
    static constexpr const char* MOSIC_VOLUME_SETTINGS = "MOSIC_VOLUME_SETTINGS"; // music
    static constexpr const char* SOUND_EFFECTS_VOLUME_SETTINGS = "SOUND_EFFECTS_VOLUME_SETTINGS";
    static constexpr float SLIDER_MIN = -20, SLIDER_MAX = 20, SLIDER_SILENT = -80; // decibels

    static float MasterVolume() { return _master; }
    static float MusicVolume() { return _music; }
    static float SoundEffectsVolume() { return _effects; }
    static void SetMasterVolume(float position);
    static void SetMusicVolume(float position);
    static void SetSoundEffectsVolume(float position);

    static void LoadSettings();
    static void SaveSensitivity(); // writes all three

private:
    static void Apply(); // to what is heard
    static float Lerp(float position);
    static float Unlerp(float decibels);

    static inline float _master = 0.5f, _music = 0.5f, _effects = 0.5f;
};
