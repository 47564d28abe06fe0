// Plays one sound at a time through the audio source of its object, for whoever asks.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/sound/AudioSource.h"

class ZYV_Hyperspace : public engine::Behaviour {
public:
    static inline Ref<ZYV_Hyperspace> instance;
    static void HyperspacePlay(const Ref<engine::SoundClip>& clip); // unless one is playing

    const Ref<engine::AudioSource>& ChachedAudio();

protected:
    void OnCreated() override { instance = this; }

private:
    Ref<engine::AudioSource> chachedAudio;
};
