#include "engine/sound/AudioSource.h"

#include "engine/sound/Mixer.h"
#include "engine/sound/Voices.h"

namespace engine {

COMPONENT(AudioSource, FIELD(clip), FIELD(loop), FIELD(playsAutomatically), FIELD(volume), FIELD(pitch), FIELD(spatial),
          FIELD(near), FIELD(far), FIELD(bus), HANDLER(Play), HANDLER(Stop))

Playing AudioSource::Start(const Ref<SoundClip>& started, float factor, bool loops) {
    if (!IsOn()) return {};
    Voice voice;
    voice.clip = started;
    voice.volume = volume * factor;
    voice.pitch = pitch;
    voice.near = near;
    voice.far = far;
    voice.bus = Mixer::BusNumber(bus.View());
    voice.loop = loops;
    voice.isPlaced = spatial;
    voice.follows = &Owner();
    voice.point = Place().Position();
    return Voices::Start(std::move(voice));
}

void AudioSource::Play() {
    Stop();
    _playing = Start(clip, 1, loop);
}
void AudioSource::Stop() { _playing.Stop(); }
Playing AudioSource::PlayOnce(const Ref<SoundClip>& once, float factor) { return Start(once, factor, false); }

void AudioSource::Apply() {
    _playing.SetVolume(volume);
    _playing.GlidePitch(pitch, 0);
}
void AudioSource::OnEnabled() {
    if (playsAutomatically) Play();
}

} // namespace engine
