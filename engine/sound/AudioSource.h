// Plays one recording at the place of its object.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/sound/Sound.h"

namespace engine {

class AudioSource : public Switchable {
public:
    Ref<SoundClip> clip;
    bool loop = false, playsAutomatically = false; // whenever it comes to be on
    float volume = 1, pitch = 1;
    bool spatial = true; // else equally loud everywhere
    float near = 10, far = 400;
    String bus = "effects";

    void Play(); // from the beginning
    void Stop();
    Playing PlayOnce(const Ref<SoundClip>& clip, float volume = 1); // besides whatever it plays
    bool IsPlaying() const { return _playing.IsPlaying(); }
    void Apply(); // values written while it plays

protected:
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }
    void OnFieldsWritten() override { Apply(); }

private:
    Playing Start(const Ref<SoundClip>& started, float factor, bool loops);
    Playing _playing;
};

} // namespace engine
