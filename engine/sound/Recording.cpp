#include "engine/sound/Recording.h"

#include "base/Error.h"

#include <AL/alc.h>
#include <AL/alext.h>
#include <fmt/format.h>
#include <memory>
#include <sndfile.h>
#include <vector>

namespace engine {

namespace recording {
static std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file{nullptr, &sf_close};
static std::vector<float> samples;
static double due = 0; // samples, with the parts of one that frames leave over

template <class Function> static Function Known(const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}
} // namespace recording

ALCdevice* Recording::Open(const std::filesystem::path& file) {
    SF_INFO info{.samplerate = Rate, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
    recording::file.reset(sf_open(file.c_str(), SFM_WRITE, &info));
    if (!recording::file) throw Error(fmt::format("{}: {}", file.string(), sf_strerror(nullptr)));
    sf_command(recording::file.get(), SFC_SET_CLIPPING, nullptr, SF_TRUE);
    recording::due = 0;
    auto open = recording::Known<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
    return open ? open(nullptr) : nullptr;
}

const int* Recording::Attributes() {
    static constexpr int attributes[] = {ALC_FREQUENCY,
                                         Rate,
                                         ALC_FORMAT_CHANNELS_SOFT,
                                         ALC_STEREO_SOFT,
                                         ALC_FORMAT_TYPE_SOFT,
                                         ALC_FLOAT_SOFT,
                                         ALC_OUTPUT_LIMITER_SOFT,
                                         ALC_TRUE,
                                         0};
    return attributes;
}

void Recording::Write(ALCdevice* device, float seconds) {
    if (!recording::file) return;
    static const auto render = recording::Known<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    recording::due += seconds * Rate;
    const int count = static_cast<int>(recording::due);
    recording::due -= count;
    recording::samples.resize(static_cast<size_t>(count) * 2);
    render(device, recording::samples.data(), count);
    sf_writef_float(recording::file.get(), recording::samples.data(), count);
}

void Recording::Close() { recording::file.reset(); }

} // namespace engine
