#include "engine/sound/Sound.h"

#include "engine/core/Transform.h"
#include "engine/maths/Random.h"
#include "engine/sound/Voices.h"

namespace engine {

// Chance of its own: sounds must not shift what seeded scenery draws.
static Random& SoundChance() {
    static Random chance;
    return chance;
}

static Voice VoiceOf(const SoundEntry& entry, float volume) {
    Voice voice;
    voice.entry = &entry;
    voice.clip = SoundClip::Named(
        entry.files[static_cast<size_t>(SoundChance().Range(0, static_cast<int>(entry.files.size())))]);
    voice.volume = volume;
    voice.pitch = SoundChance().Range(entry.lowPitch, entry.highPitch);
    voice.near = entry.near;
    voice.far = entry.far;
    voice.bus = entry.bus;
    voice.loop = entry.loop;
    return voice;
}

Playing Sound::Play(std::string_view name, float volume, std::optional<float> pitch, float delay) {
    const SoundEntry* entry = Voices::Entry(name);
    if (!entry) return {};
    Voice voice = VoiceOf(*entry, volume);
    if (pitch) voice.pitch = *pitch;
    voice.delay = delay;
    return Voices::Start(std::move(voice));
}
Playing Sound::PlayAt(std::string_view name, Vec3 point, float volume) {
    const SoundEntry* entry = Voices::Entry(name);
    if (!entry) return {};
    Voice voice = VoiceOf(*entry, volume);
    voice.isPlaced = true;
    voice.point = point;
    return Voices::Start(std::move(voice));
}
Playing Sound::PlayOn(std::string_view name, const Ref<Object>& object, float volume) {
    const SoundEntry* entry = Voices::Entry(name);
    if (!entry || !object) return {};
    Voice voice = VoiceOf(*entry, volume);
    voice.isPlaced = true;
    voice.follows = object;
    voice.point = object->Place().Position();
    return Voices::Start(std::move(voice));
}

void Sound::Stop(std::string_view name) {
    Voices::Each([&](Voice& voice) {
        if (voice.entry && voice.entry->name == name) Voices::End(voice);
    });
}
void Sound::FadeOut(std::string_view name, float seconds) {
    if (seconds <= 0) return Stop(name);
    Voices::Each([&](Voice& voice) {
        if (voice.entry && voice.entry->name == name) voice.fadeSeconds = voice.fadeLeft = seconds;
    });
}
bool Sound::IsPlaying(std::string_view name) {
    bool found = false;
    Voices::Each([&](Voice& voice) { found |= voice.entry && voice.entry->name == name; });
    return found;
}
bool Sound::Ready(std::string_view name) { return Voices::Ready(name); }
void Sound::PauseAll(bool paused) { Voices::SetPaused(paused); }

float Playing::Volume() const {
    Voice* voice = Voices::Find(*this);
    return voice ? voice->volume : 0;
}
void Playing::SetVolume(float volume) const {
    if (Voice* voice = Voices::Find(*this)) voice->volume = volume;
}
void Playing::GlidePitch(float to, float seconds) const {
    if (Voice* voice = Voices::Find(*this)) {
        voice->pitchTo = to;
        voice->pitchSeconds = seconds;
        if (seconds <= 0) voice->pitch = to;
    }
}
void Playing::Stop() const {
    if (Voice* voice = Voices::Find(*this)) Voices::End(*voice);
}
bool Playing::IsPlaying() const { return Voices::Find(*this); }

} // namespace engine
