// What one would hear, as a file in place of a device: `--sound FILE.wav`, for tests and tools that measure the mix. It
// goes by the frames' clock, so stepped time records a whole battle in seconds.
#pragma once

#include <AL/alc.h>
#include <filesystem>

namespace engine {

class Recording {
public:
    static constexpr int Rate = 44100;
    static ALCdevice* Open(const std::filesystem::path& file); // throws when the file cannot be written
    static const int* Attributes();                            // of the context on that device
    static void Write(ALCdevice* device, float seconds);       // what is heard in that time; none unless open
    static void Close();
};

} // namespace engine
