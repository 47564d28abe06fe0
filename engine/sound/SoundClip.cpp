#include "engine/sound/SoundClip.h"

#include "base/Log.h"
#include "engine/core/App.h"

#include <mutex>
#include <sndfile.h>
#include <unordered_map>

namespace engine {

namespace soundClips {
static std::mutex mutex;
static std::unordered_map<std::string, Ref<SoundClip>> read;
static constexpr sf_count_t MostFrames = 48000 * 600; // ten minutes
} // namespace soundClips

Ref<SoundClip> SoundClip::Read(const std::filesystem::path& file) {
    SF_INFO info{};
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> opened(sf_open(file.c_str(), SFM_READ, &info), &sf_close);
    if (!opened) throw FormatError(fmt::format("{}: {}", file.string(), sf_strerror(nullptr)));
    if (info.channels < 1 || info.channels > 2 || info.samplerate < 1000 || info.frames < 1 ||
        info.frames > soundClips::MostFrames)
        throw FormatError(fmt::format("{}: expected one or two channels and at most ten minutes", file.string()));
    auto clip = New<SoundClip>();
    clip->name = String(file.stem().string());
    clip->channels = info.channels;
    clip->rate = info.samplerate;
    clip->samples.resize(static_cast<size_t>(info.frames * info.channels));
    sf_count_t got = sf_readf_short(opened.get(), clip->samples.data(), info.frames);
    if (got < 1) throw FormatError(fmt::format("{}: holds no sound", file.string()));
    clip->samples.resize(static_cast<size_t>(got * info.channels));
    return clip;
}

Ref<SoundClip> SoundClip::Named(std::string_view name) {
    if (name.empty()) return {};
    std::string file(name);
    if (file.find('.') == file.npos) file += ".wav";
    {
        std::scoped_lock lock(soundClips::mutex);
        if (auto known = soundClips::read.find(file); known != soundClips::read.end()) return known->second;
    }
    Ref<SoundClip> clip; // read without the lock: nobody else should wait for a long one
    std::string mistake;
    try {
        if (file.find("..") != file.npos || file[0] == '/') throw FormatError("no sound \"" + file + "\"");
        clip = Read(App::AssetFolder() / "sounds" / file);
    } catch (const Error& error) {
        mistake = error.what();
    }
    std::scoped_lock lock(soundClips::mutex);
    auto [kept, isNew] = soundClips::read.try_emplace(file, clip);
    if (isNew && !clip) Log::Error("{}", mistake);
    return kept->second;
}

void SoundClip::ForgetBuffers() {
    std::scoped_lock lock(soundClips::mutex);
    for (auto& [file, clip] : soundClips::read)
        if (clip) clip->buffer = 0;
}

void SoundClip::ForgetAll() {
    std::scoped_lock lock(soundClips::mutex);
    soundClips::read.clear();
}

} // namespace engine
