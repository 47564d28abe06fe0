// uses: game server start
// How the game sounds: the dock and a battle on autopilot, as one would hear them. Loudness is in LUFS, after ITU-R
// BS.1770; of a bus it is what remains with the others muted. `mix_faults` counts the figures that lie outside their
// bounds; started by hand, the program names them.
#include "engine/sound/Mixer.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundClip.h"
#include "game/start/SteppedGame.h"

#include <cmath>
#include <numbers>
#include <thread>

static int faults = 0;

static void Print(const std::string& name, double value, const char* unit, double least, double most) {
    fmt::print("{} {:.1f} {}\n", name, value, unit);
    if (value >= least && value <= most) return;
    faults++;
    fmt::print(stderr, "{} should lie between {} and {}\n", name, least, most);
}

// A filter of second order, as the standard gives its two.
struct Filter {
    double b0, b1, b2, a1, a2;
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;

    double operator()(double x) {
        double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        x2 = std::exchange(x1, x), y2 = std::exchange(y1, y);
        return y;
    }
};

static Filter Head(double rate) { // the head makes what lies above 1.5 kHz louder
    const double k = std::tan(std::numbers::pi * 1681.974450955533 / rate), q = 0.7071752369554196;
    const double high = std::pow(10, 3.999843853973347 / 20), band = std::pow(high, 0.4996667741545416);
    const double a0 = 1 + k / q + k * k;
    return {(high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0,
            2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

static Filter Low(double rate) { // what is below 40 Hz hardly counts
    const double k = std::tan(std::numbers::pi * 38.13547087602444 / rate), q = 0.5003270373238773;
    const double a0 = 1 + k / q + k * k;
    return {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

struct Heard {
    double loudness = -99, peak = -99, longestSilence = 0; // LUFS, dB, seconds
};

// A small speaker, like a laptop's, leaves out what lies below 250 Hz.
static Filter Small(double rate) {
    const double k = std::tan(std::numbers::pi * 250 / rate), a0 = 1 + k * std::numbers::sqrt2 + k * k;
    return {1 / a0, -2 / a0, 1 / a0, 2 * (k * k - 1) / a0, (1 - k * std::numbers::sqrt2 + k * k) / a0};
}

static Heard Measure(const std::string& file, bool onSmallSpeaker) {
    Ref<engine::SoundClip> clip = engine::SoundClip::Read(file);
    const size_t block = clip->rate / 10;
    std::vector<double> powers; // of each tenth of a second
    std::vector<Filter> head(2, Head(clip->rate)), low(2, Low(clip->rate)), small(4, Small(clip->rate));
    int peak = 1;
    double power = 0;
    for (size_t i = 0; i < clip->samples.size(); i++) {
        double filtered = low[i % 2](head[i % 2](clip->samples[i] / 32768.0));
        if (onSmallSpeaker) filtered = small[i % 2](small[2 + i % 2](filtered));
        power += filtered * filtered;
        peak = std::max(peak, std::abs(static_cast<int>(clip->samples[i])));
        if ((i + 1) % (2 * block) == 0) powers.push_back(std::exchange(power, 0) / static_cast<double>(block));
    }
    auto decibels = [](double mean) { return -0.691 + 10 * std::log10(mean + 1e-12); };
    // Means over 0.4 s; what is far below the mean of all is a pause, and doesn't count.
    std::vector<double> windows;
    for (size_t i = 3; i < powers.size(); i++)
        windows.push_back((powers[i] + powers[i - 1] + powers[i - 2] + powers[i - 3]) / 4);
    auto meanAbove = [&](double gate) {
        double sum = 0;
        int count = 0;
        for (double window : windows)
            if (decibels(window) > gate) sum += window, count++;
        return count ? decibels(sum / count) : -99;
    };
    Heard heard{meanAbove(meanAbove(-70) - 10), 20 * std::log10(peak / 32768.0)};
    double silence = 0;
    for (double one : powers) {
        silence = decibels(one) < -60 ? silence + 0.1 : 0;
        heard.longestSilence = std::max(heard.longestSilence, silence);
    }
    return heard;
}

static constexpr const char* Buses[] = {"interface", "effects", "ambience", "music"};

// The same minute each time; with a bus, of that alone.
static Heard Listen(const char* steps, const char* bus = nullptr, bool onSmallSpeaker = false) {
    engine::TemporaryFolder folder;
    const std::string file = folder.Path() / "heard.wav";
    {
        SteppedGame game({.seed = 3, .as = PresetPlayer::veteran, .sound = file});
        for (const char* other : Buses) engine::Mixer::SetBusVolume(other, !bus || std::string(bus) == other ? 1 : 0);
        while (!engine::Sound::Ready("music_hangar") || !engine::Sound::Ready("music_reef"))
            std::this_thread::sleep_for(std::chrono::milliseconds(5)); // the music waits
        game.Play(steps);
    }
    return Measure(file, onSmallSpeaker);
}

struct Place {
    const char *name, *steps;
    double buses[4][2]; // the bounds of each
};

int main() {
    const Place places[] = {
        {"dock", "advance 60", {{-99, -30}, {-40, -28}, {-44, -34}, {-29, -22}}},
        {"battle",
         "battle team level=LevelCTP01\nautopilot on\nadvance 150",
         {{-37, -26}, {-27, -18}, {-47, -36}, {-37, -29}}},
    };
    for (const Place& place : places) {
        const std::string name = fmt::format("mix_{}_", place.name);
        const Heard all = Listen(place.steps);
        Print(name + "loudness", all.loudness, "LUFS", -27, -20);
        Print(name + "peak", all.peak, "dB", -20, -1);
        Print(name + "silence", all.longestSilence, "s", 0, 3);
        for (int bus = 0; bus < 4; bus++)
            Print(name + Buses[bus], Listen(place.steps, Buses[bus]).loudness, "LUFS", place.buses[bus][0],
                  place.buses[bus][1]);
    }
    // Blasts and guns must not vanish there.
    Print("mix_battle_effects_small_speaker", Listen(places[1].steps, "effects", true).loudness, "LUFS", -34, -18);
    fmt::print("mix_faults {} faults\n", faults);
}
