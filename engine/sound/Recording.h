// What one would hear, as a file in place of a device: `--sound FILE.wav`, for tests and tools that measure the mix. It
// goes by the frames' clock, so stepped time records a whole battle in seconds.
#pragma once

#include <filesystem>

struct ALCdevice_struct;

namespace engine {

class Recording {
public:
    static constexpr int Rate = 44100;
    static ALCdevice_struct* Open(const std::filesystem::path& file); // throws when the file cannot be written
    static const int* Attributes();                                   // of the context on that device
    static void Write(ALCdevice_struct* device, float seconds);       // what is heard in that time; none unless open
    static void Close();
};

} // namespace engine
