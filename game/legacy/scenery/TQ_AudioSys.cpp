/*
 * Gives each recording a new child object of the emitter with its own source, and scales the
 * requested volume by _soundVolume: 0.5 becomes 0.3 at the default 0.6.
 */
#include "game/legacy/scenery/TQ_AudioSys.h"

COMPONENT(TQ_AudioSys, FIELD(_soundVolume), FIELD(_soundTrackVolume), FIELD(_soundVoiceVolume),
          FIELD(_soundTrackEnable), FIELD(_soundVoicesEnable))

Ref<engine::AudioSource> TQ_AudioSys::Play(const Ref<engine::SoundClip>& clip, engine::Object& emitter, float volume,
                                           float pitch, bool play, bool loop) {
    Ref<engine::Object> object = engine::Object::Create(Format("Audio: {}", clip->name), &emitter);
    Ref<engine::AudioSource> source = object->Add<engine::AudioSource>();
    source->clip = clip;
    source->volume = _soundVolume * volume;
    source->pitch = pitch;
    source->loop = loop;
    if (play) source->Play();
    // A loop has no end to wait for, so removing its object is left to the caller.
    if (!loop) source->CallLater(clip->Length(), [object] { object->Destroy(); });
    return source;
}
