// A recording, in memory: a WAV or Ogg file of assets/sounds/. Those that sounds.json names are read in the background
// while the application starts; music and ambience, which last a minute, when they are first wanted.
#pragma once

#include "base/Ref.h"
#include "base/String.h"

#include <filesystem>
#include <vector>

namespace engine {

class SoundClip : public Referable {
public:
    // "tap1.wav", or "tap1" for the same. A missing or damaged one gives none and a log line. Any thread.
    static Ref<SoundClip> Named(std::string_view name);
    static Ref<SoundClip> Read(const std::filesystem::path& file); // throws FormatError
    static void ForgetAll();
    static void ForgetBuffers(); // their device is gone

    String name;
    int channels = 1, rate = 44100;
    std::vector<int16_t> samples;
    float Length() const { return static_cast<float>(samples.size()) / static_cast<float>(channels * rate); } // seconds

    unsigned buffer = 0; // the device's, made on first use
};

} // namespace engine
