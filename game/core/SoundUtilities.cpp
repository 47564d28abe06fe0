/*
 * Turns slider positions into decibels for storage and into mixer volumes for playing. Each setter
 * stores its position, then saves and applies all three. LoadSettings goes the other way and
 * applies without saving.
 */
#include "game/core/SoundUtilities.h"

#include "engine/maths/Maths.h"
#include "engine/platform/Preferences.h"
#include "engine/sound/Mixer.h"

namespace Preferences = engine::Preferences;

void SoundUtilities::SetMasterVolume(float position) {
    _master = position;
    SaveSensitivity();
}
void SoundUtilities::SetMusicVolume(float position) {
    _music = position;
    SaveSensitivity();
}
void SoundUtilities::SetSoundEffectsVolume(float position) {
    _effects = position;
    SaveSensitivity();
}

void SoundUtilities::LoadSettings() {
    _master = Unlerp(Preferences::Float(MASTER_VOLUME_SETTINGS));
    _music = Unlerp(Preferences::Float(MOSIC_VOLUME_SETTINGS));
    _effects = Unlerp(Preferences::Float(SOUND_EFFECTS_VOLUME_SETTINGS));
    Apply();
}

void SoundUtilities::SaveSensitivity() {
    Preferences::SetFloat(MASTER_VOLUME_SETTINGS, Lerp(_master));
    Preferences::SetFloat(MOSIC_VOLUME_SETTINGS, Lerp(_music));
    Preferences::SetFloat(SOUND_EFFECTS_VOLUME_SETTINGS, Lerp(_effects));
    Apply();
}

void SoundUtilities::Apply() {
    using engine::Mixer;
    Mixer::SetMaster(Mixer::FromDecibels(Lerp(_master)));
    Mixer::SetBusVolume("music", Mixer::FromDecibels(Lerp(_music)));
    // One slider drives these three buses together.
    for (const char* bus : {"effects", "interface", "ambience"})
        Mixer::SetBusVolume(bus, Mixer::FromDecibels(Lerp(_effects)));
}

float SoundUtilities::Lerp(float position) {
    // 0.5 gives 0 decibels and 0.75 gives 10. Position 0 gives -80 instead of -20, so the bottom
    // of the slider is a jump to silence.
    return position > 0 ? engine::Lerp(SLIDER_MIN, SLIDER_MAX, position) : SLIDER_SILENT;
}

float SoundUtilities::Unlerp(float decibels) {
    float position = engine::InverseLerp(SLIDER_MIN, SLIDER_MAX, decibels);
    // 10 decibels give 0.75. At -20 or below the result is -80 itself, which Lerp turns into -80
    // decibels again, so silence survives loading and saving.
    return position > 0 ? position : SLIDER_SILENT;
}
