/*
 * Applies quality and frame rate to the engine and stores them in the profile. Loading goes
 * through the same setters, so a loaded value takes effect at once.
 */
#include "game/core/SettingsUtilities.h"

#include "engine/core/Time.h"
#include "engine/render/Screen.h"
#include "game/core/PlayerPrefsExtended.h"

using engine::Quality;

void SettingsUtilities::SetTarget30FPS(bool limited) {
    _target30FPS = limited;
    engine::Time::TargetRate = limited ? 30 : -1;
    SaveFrameRateSettings();
}

void SettingsUtilities::SetQualityLevel(int index) {
    // Compared before the level is overwritten. Loading the level that is already set thus saves
    // nothing, though the shader detail is still brought in line.
    bool changes = index != Quality::Level;
    Quality::Level = index;
    UpdateShaderLOD();
    if (changes) SaveQualitySettings();
}

void SettingsUtilities::UpdateShaderLOD() { Quality::ShaderDetail = Quality::Level <= 0 ? 400 : 1000; }
void SettingsUtilities::SaveQualitySettings() { PlayerPrefsExtended::SetInt(QUALITY_SETTINGS, Quality::Level); }
void SettingsUtilities::SaveFrameRateSettings() { PlayerPrefsExtended::SetBool(QUALITY_TARGET_FPS, _target30FPS); }

void SettingsUtilities::LoadQualitySettings() {
    // A key that was never saved leaves the engine's present setting alone.
    if (PlayerPrefsExtended::HasKey(QUALITY_SETTINGS)) SetQualityLevel(PlayerPrefsExtended::GetInt(QUALITY_SETTINGS));
    if (PlayerPrefsExtended::HasKey(QUALITY_TARGET_FPS))
        SetTarget30FPS(PlayerPrefsExtended::GetBool(QUALITY_TARGET_FPS));
}
