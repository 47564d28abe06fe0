#include "engine/sound/Voices.h"

#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Recording.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>
#include <fstream>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <set>
#include <thread>
#include <unordered_set>

namespace engine {

static const AppPart soundPart("sound", &Voices::Open, &Voices::Close);
static const Frame::Hook moveSounds(Step::Sounds, &Voices::Step);

std::vector<Voice> Voices::_voices;

namespace soundEntries {
static std::unordered_map<std::string, SoundEntry> all;
static std::unordered_set<std::string> reported;
static std::jthread reader;                         // of the short ones
static std::map<std::string, std::jthread> lengthy; // those of music and ambience
static std::set<std::string> ready;
static std::mutex mutex; // of `ready`

static bool IsLong(const SoundEntry& entry) { return entry.files[0].ends_with(".ogg"); }
static void ReadFiles(const SoundEntry& entry) {
    for (const std::string& file : entry.files) SoundClip::Named(file);
    std::scoped_lock lock(mutex);
    ready.insert(entry.name);
}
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

// ALSA and OpenAL tell a terminal at length where they found no device, at each try. One line of ours says what that
// means.
static void SayNothing(const char*, int, const char*, int, const char*, ...) {}
static void SilenceLibraries() {
    setenv("ALSOFT_LOGLEVEL", "0", false); // unless somebody wants to know
    using Handler = void (*)(const char* file, int line, const char* function, int error, const char* format, ...);
    void* found = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler");
    if (auto set = reinterpret_cast<int (*)(Handler)>(found)) set(&SayNothing);
}

// Should many blasts add up, the device evens out the peak.
static constexpr ALCint Limited[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};

void Voices::Open() {
    Mixer::Start();
    ReadEntries();
    _voices.resize(Places);
    if (App::Mode() == AppMode::Windowed || !App::Options().sound.empty()) {
        SilenceLibraries();
        OpenDevice();
        if (!_context) Log::Warning("No sound: there is no device for it");
    }
    soundEntries::reader = std::jthread([](std::stop_token stop) {
        for (const auto& [name, entry] : soundEntries::all)
            if (!soundEntries::IsLong(entry) && !stop.stop_requested()) soundEntries::ReadFiles(entry);
    });
}

void Voices::OpenDevice() {
    const std::string& file = App::Options().sound;
    _device = file.empty() ? alcOpenDevice(nullptr) : Recording::Open(file);
    _context = _device ? alcCreateContext(_device, file.empty() ? Limited : Recording::Attributes()) : nullptr;
    if (!_context || !alcMakeContextCurrent(_context)) return CloseDevice();
    alDistanceModel(AL_NONE); // distances are ours
}

void Voices::CloseDevice() {
    if (_context) {
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(_context);
    }
    if (_device) alcCloseDevice(_device);
    _context = nullptr;
    _device = nullptr;
}

// A headset that is pulled out takes its device along, and another may come later.
void Voices::FollowDevices() {
    constexpr float BetweenLooks = 1, BetweenTries = 5; // seconds; a try can take a while
    if (App::Mode() != AppMode::Windowed || !App::Options().sound.empty() || Time::Real < _nextLook) return;
    ALCint connected = 0;
    if (_device) alcGetIntegerv(_device, ALC_CONNECTED, 1, &connected);
    _nextLook = Time::Real + (connected ? BetweenLooks : BetweenTries);
    if (connected) return;
    Each([](Voice& voice) { voice.loop ? Silence(voice) : End(voice); });
    CloseDevice();
    SoundClip::ForgetBuffers();
    OpenDevice();
    if (_context) Log::Info("Sound goes to {}", alcGetString(_device, ALC_DEVICE_SPECIFIER));
}

void Voices::Close() {
    soundEntries::reader = {};
    soundEntries::lengthy.clear();
    soundEntries::ready.clear();
    Each(&End);
    _voices.clear();
    SoundClip::ForgetAll();
    soundEntries::all.clear();
    soundEntries::reported.clear();
    CloseDevice();
    Recording::Close();
    _paused = false;
    _nextLook = 0;
    Mixer::Stop();
}

bool Voices::Ready(std::string_view name) {
    const SoundEntry* entry = Entry(name);
    if (!entry) return true; // nothing to wait for
    {
        std::scoped_lock lock(soundEntries::mutex);
        if (soundEntries::ready.contains(entry->name)) return true;
    }
    if (soundEntries::IsLong(*entry) && !soundEntries::lengthy.contains(entry->name))
        soundEntries::lengthy.emplace(entry->name, std::jthread(&soundEntries::ReadFiles, std::cref(*entry)));
    return false;
}

const SoundEntry* Voices::Entry(std::string_view name) {
    auto found = soundEntries::all.find(std::string(name));
    if (found != soundEntries::all.end()) return &found->second;
    if (soundEntries::reported.emplace(name).second) Log::Error("No sound \"{}\"", name);
    return nullptr;
}

Playing Voices::Start(Voice started) {
    Playing playing;
    if (!started.clip || _voices.empty()) return playing;
    started.gain = GainOf(started, AudioListener::Point());
    if (started.isPlaced && !started.loop && started.gain <= 0) return playing; // over before it could come near
    Voice* place = nullptr;
    for (Voice& voice : _voices)
        if (!place || Yields(voice, *place)) place = &voice;
    if (place->number) {
        if (place->gain > started.gain || (place->loop && !started.loop)) return playing;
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

// Whether `voice` gives way before `other` does: free places first, then what ends by itself anyway, quiet before loud.
bool Voices::Yields(const Voice& voice, const Voice& other) {
    auto rank = [](const Voice& one) { return !one.number ? 0 : !one.loop ? 1 : 2; };
    return std::pair(rank(voice), voice.gain) < std::pair(rank(other), other.gain);
}

void Voices::End(Voice& voice) {
    Silence(voice);
    voice = Voice();
}

void Voices::Silence(Voice& voice) {
    if (!voice.source) return;
    alDeleteSources(1, &voice.source);
    voice.source = 0;
    --_heard;
}

// The device plays only so many at once. The quietest gives way: a loop until there is room again, another for good.
bool Voices::MakeRoom(const Voice& voice) {
    if (_heard < Most) return true;
    Voice* quietest = nullptr;
    for (Voice& other : _voices)
        if (other.source && (!quietest || other.gain < quietest->gain)) quietest = &other;
    if (quietest->gain >= voice.gain) return false;
    quietest->loop ? Silence(*quietest) : End(*quietest);
    return true;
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
        if (voice.loop && voice.gain <= 0) return;
        if (!MakeRoom(voice)) return voice.loop ? void() : End(voice);
        SoundClip& clip = *voice.clip;
        if (!clip.buffer) {
            alGenBuffers(1, &clip.buffer);
            alBufferData(clip.buffer, clip.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, clip.samples.data(),
                         static_cast<ALsizei>(clip.samples.size() * sizeof(int16_t)), clip.rate);
        }
        alGenSources(1, &voice.source);
        ++_heard;
        alSourcei(voice.source, AL_BUFFER, static_cast<ALint>(clip.buffer));
        alSourcei(voice.source, AL_LOOPING, voice.loop);
        alSourcei(voice.source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcePlay(voice.source);
    }
    alSourcef(voice.source, AL_GAIN, std::min(voice.gain / Mixer::Loudest, 1.f)); // the device cuts what is above 1
    alSourcef(voice.source, AL_PITCH, std::clamp(voice.pitch, 0.1f, 4.f));
    if (!voice.isPlaced) return;
    Vec3 side = toEar.Point(voice.point);
    alSource3f(voice.source, AL_POSITION, side.x, side.y, -side.z); // the device looks along -z
}

void Voices::Step() {
    FollowDevices();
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
    if (_context) Recording::Write(_device, seconds);
}

} // namespace engine
