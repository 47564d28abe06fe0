// An older way to play a recording at an object, from a child that goes when it is over. The game uses engine::Sound.
#pragma once

#include "engine/sound/AudioSource.h"

class TQ_AudioSys : public engine::Behaviour {
public:
    Ref<engine::AudioSource> Play(const Ref<engine::SoundClip>& clip, engine::Object& emitter, float volume,
                                  float pitch, bool play, bool loop);
    void EnableSound(bool state) { engine::Sound::PauseAll(!state); }
    void EnableSoundTrack(bool state) { _soundTrackEnable = state; }

private:
    float _soundVolume = 0.6f;
    float _soundTrackVolume = 1, _soundVoiceVolume = 0.4f; // these four are only kept
    bool _soundTrackEnable = false, _soundVoicesEnable = false;
};
