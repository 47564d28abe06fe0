// The settings' three volumes.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/core/SoundUtilities.h"

namespace engine {
class Slider;
}

class MainMenuUiSettingsSound : public engine::Behaviour {
public:
    // The three handlers write straight through and keep no copy, so SoundUtilities stays the one
    // holder of the volumes.
    void OnMasterVolumeChanged(float value) { SoundUtilities::SetMasterVolume(value); }
    void OnMusicVolumeChanged(float value) { SoundUtilities::SetMusicVolume(value); }
    void OnSoundEffectsVolumeChanged(float value) { SoundUtilities::SetSoundEffectsVolume(value); }

protected:
    void OnStarted() override;

private:
    // All three must be set in the template; they are used unchecked.
    Ref<engine::Slider> _masterSlider, _musicSlider, _soundEffectsSlider;
};
