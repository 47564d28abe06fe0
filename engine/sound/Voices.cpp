#include "engine/sound/Voices.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/Mixer.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <fstream>
#include <nlohmann/json.hpp>
#include <thread>
#include <unordered_set>

namespace engine {

static const AppPart soundPart("sound", &Voices::Open, &Voices::Close);
static const Frame::Hook moveSounds(Step::Sounds, &Voices::Step);

std::vector<Voice> Voices::_voices;

namespace soundEntries {
static std::unordered_map<std::string, SoundEntry> all;
static std::unordered_set<std::string> reported;
static std::jthread reader; // of the files
static std::atomic<bool> ready;
} // namespace soundEntries

void Voices::ReadEntries() {
    std::filesystem::path path = App::AssetFolder() / "sounds/sounds.json";
    std::ifstream file(path);
    try {
        for (const auto& row : nlohmann::json::parse(file)) {
            SoundEntry entry{row.at("name"), row.at("files"), row.value("volume", 1.f)};
            if (auto pitch = row.find("pitch"); pitch != row.end()) {
                entry.lowPitch = pitch->is_array() ? pitch->at(0).get<float>() : pitch->get<float>();
                entry.highPitch = pitch->is_array() ? pitch->at(1).get<float>() : pitch->get<float>();
            }
            entry.near = row.value("near", entry.near);
            entry.far = row.value("far", entry.far);
            entry.bus = Mixer::BusNumber(row.value("bus", ""));
            entry.loop = row.value("loop", false);
            if (entry.files.empty()) throw FormatError(entry.name + " has no files");
            soundEntries::all[entry.name] = entry;
        }
    } catch (const std::exception& error) {
        Log::Error("{}: {}", path.string(), error.what());
    }
}

void Voices::Open() {
    Mixer::Start();
    ReadEntries();
    _voices.resize(Most);
    if (App::Mode() == AppMode::Windowed) {
        _device = alcOpenDevice(nullptr);
        _context = _device ? alcCreateContext(_device, nullptr) : nullptr;
        if (!_context || !alcMakeContextCurrent(_context)) {
            Log::Warning("No sound: there is no device for it");
        } else {
            alDistanceModel(AL_NONE);    // distances are ours
            alListenerf(AL_GAIN, 0.45f); // room for a battle's blasts to add up without clipping
        }
    }
    soundEntries::reader = std::jthread([](std::stop_token stop) {
        for (const auto& [name, entry] : soundEntries::all)
            for (const std::string& file : entry.files)
                if (!stop.stop_requested()) SoundClip::Named(file);
        soundEntries::ready = true;
    });
}

void Voices::Close() {
    soundEntries::reader = {};
    soundEntries::ready = false;
    Each(&End);
    _voices.clear();
    SoundClip::ForgetAll();
    soundEntries::all.clear();
    soundEntries::reported.clear();
    if (_context) {
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(_context);
    }
    if (_device) alcCloseDevice(_device);
    _context = nullptr;
    _device = nullptr;
    _paused = false;
    Mixer::Stop();
}

bool Voices::Ready() { return soundEntries::ready; }

const SoundEntry* Voices::Entry(std::string_view name) {
    auto found = soundEntries::all.find(std::string(name));
    if (found != soundEntries::all.end()) return &found->second;
    if (soundEntries::reported.emplace(name).second) Log::Error("No sound \"{}\"", name);
    return nullptr;
}

Playing Voices::Start(Voice started) {
    Playing playing;
    if (!started.clip || _voices.empty()) return playing;
    Voice* place = nullptr;
    for (Voice& voice : _voices)
        if (!place || (place->number && (!voice.number || voice.gain < place->gain))) place = &voice;
    started.gain = GainOf(started, AudioListener::Point());
    if (place->number) {
        if (place->gain > started.gain) return playing;
        End(*place);
    }
    started.number = playing._number = ++_lastNumber;
    started.pitchTo = started.pitch;
    *place = std::move(started);
    return playing;
}

Voice* Voices::Find(const Playing& playing) {
    if (playing._number)
        for (Voice& voice : _voices)
            if (voice.number == playing._number) return &voice;
    return nullptr;
}

void Voices::End(Voice& voice) {
    if (voice.source) alDeleteSources(1, &voice.source);
    voice = Voice();
}

float Voices::GainOf(const Voice& voice, const Vec3& ear) {
    float gain = voice.volume * (voice.entry ? voice.entry->volume : 1) * Mixer::FactorOf(voice.bus);
    if (voice.fadeSeconds > 0) gain *= voice.fadeLeft / voice.fadeSeconds;
    if (!voice.isPlaced) return gain;
    float away = Distance(voice.follows ? voice.follows->Place().Position() : voice.point, ear);
    return gain * std::clamp((voice.far - away) / std::max(voice.far - voice.near, 0.01f), 0.f, 1.f);
}

bool Voices::Advance(Voice& voice, float seconds) {
    if (voice.isPlaced && !voice.follows.IsUnset() && !voice.follows) {
        if (voice.loop) return false;
        voice.follows = {}; // goes on where it was last
    }
    if (voice.follows) voice.point = voice.follows->Place().Position();
    if (voice.fadeSeconds > 0 && (voice.fadeLeft -= seconds) <= 0) return false;
    if (voice.pitchSeconds > 0) {
        voice.pitch += (voice.pitchTo - voice.pitch) * std::min(seconds / voice.pitchSeconds, 1.f);
        voice.pitchSeconds -= seconds;
    }
    if (voice.delay > 0) {
        voice.delay -= seconds;
        return true;
    }
    voice.at += seconds * voice.pitch;
    return voice.loop || !IsOver(voice);
}

// The device knows best: it lags behind, and after a long frame it has not even begun.
bool Voices::IsOver(const Voice& voice) {
    if (!_context) return voice.at >= voice.clip->Length();
    ALint state = AL_PLAYING;
    if (voice.source) alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
}

void Voices::Hear(Voice& voice, const Mat4& toEar) {
    if (!voice.source) {
        SoundClip& clip = *voice.clip;
        if (!clip.buffer) {
            alGenBuffers(1, &clip.buffer);
            alBufferData(clip.buffer, clip.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, clip.samples.data(),
                         static_cast<ALsizei>(clip.samples.size() * sizeof(int16_t)), clip.rate);
        }
        alGenSources(1, &voice.source);
        alSourcei(voice.source, AL_BUFFER, static_cast<ALint>(clip.buffer));
        alSourcei(voice.source, AL_LOOPING, voice.loop);
        alSourcei(voice.source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcePlay(voice.source);
    }
    alSourcef(voice.source, AL_GAIN, std::min(voice.gain, 1.f));
    alSourcef(voice.source, AL_PITCH, std::clamp(voice.pitch, 0.1f, 4.f));
    if (!voice.isPlaced) return;
    Vec3 side = toEar.Point(voice.point);
    alSource3f(voice.source, AL_POSITION, side.x, side.y, -side.z); // the device looks along -z
}

void Voices::Step() {
    float seconds = Time::RealDelta;
    Mixer::Advance(seconds);
    Vec3 ear = AudioListener::Point();
    Mat4 toEar = AudioListener::ToEar();
    Each([&](Voice& voice) {
        if (_paused) {
            if (voice.source) alSourcePause(voice.source);
            return;
        }
        if (!Advance(voice, seconds)) return End(voice);
        voice.gain = GainOf(voice, ear);
        if (!_context || voice.delay > 0) return;
        if (voice.source) {
            ALint state = AL_PLAYING;
            alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
            if (state == AL_PAUSED) alSourcePlay(voice.source);
        }
        Hear(voice, toEar);
    });
}

} // namespace engine
