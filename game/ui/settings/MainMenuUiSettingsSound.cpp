/*
 * Puts the stored volumes on the three sliders, then passes each later move on to SoundUtilities.
 */
#include "game/ui/settings/MainMenuUiSettingsSound.h"

#include "engine/ui/widgets/Slider.h"

COMPONENT(MainMenuUiSettingsSound, FIELD(_masterSlider), FIELD(_musicSlider), FIELD(_soundEffectsSlider))

void MainMenuUiSettingsSound::OnStarted() {
    _masterSlider->SetValue(SoundUtilities::MasterVolume());
    _musicSlider->SetValue(SoundUtilities::MusicVolume());
    _soundEffectsSlider->SetValue(SoundUtilities::SoundEffectsVolume());
    // Subscribed after the values are set, so that filling the sliders does not write the volumes
    // back.
    _masterSlider->OnChange.Subscribe(this, &MainMenuUiSettingsSound::OnMasterVolumeChanged);
    _musicSlider->OnChange.Subscribe(this, &MainMenuUiSettingsSound::OnMusicVolumeChanged);
    _soundEffectsSlider->OnChange.Subscribe(this, &MainMenuUiSettingsSound::OnSoundEffectsVolumeChanged);
}
