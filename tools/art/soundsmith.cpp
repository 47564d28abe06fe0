#include "Recipe.h"

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <stdexcept>

// soundsmith RECIPE OUT: builds a sound from its recipe, with sox for the work, as .wav or, for what is long, .ogg.
// Steps, times in seconds:
//
//     tone WAVE pitch=440 to=220 length=0.3   sine, triangle, square, sawtooth, pluck; `to` glides
//     noise COLOUR length=0.3                 white, pink, brown
//     mix reverb=40 tail=1 loop=0.5           once, last: the whole sound; `loop` blends its end into its start
//
// "mix wide" lets the reverb surround the listener, in stereo; such a sound cannot have a place in the world.
//
// Music repeats on the beat instead: mix round=24 lays what sounds longer over the start, unfaded. With rounds=3 it is
// played three times before it repeats, and "part in=1,3 deep=3" says of the steps below it in which rounds they sound,
// and in which of them an octave lower.
//
// tone and noise take at= (start), volume=, attack=, release=, each= with every= (repeats), chord=1,1.25,1.5
// (voices, as factors of the pitch). All three take the filters low= (keeps what is lower), high=, band=pitch,width,
// drive=, tremolo=speed,percent, echo=delay,share, phaser=speed.
namespace {

using art::Step;

constexpr int Rate = 44100;

std::string Number(double value) {
    char text[32];
    std::snprintf(text, sizeof text, " %.5f", value);
    return text;
}

std::string Filters(const Step& step) {
    std::string chain;
    if (step.Has("low")) chain += " lowpass" + Number(step.Number("low", 0));
    if (step.Has("high")) chain += " highpass" + Number(step.Number("high", 0));
    if (const auto band = step.Numbers("band", 2, {}); !band.empty())
        chain += " bandpass" + Number(band[0]) + Number(band[1]);
    if (step.Has("drive")) chain += " overdrive" + Number(step.Number("drive", 0)) + " 20";
    if (const auto t = step.Numbers("tremolo", 2, {}); !t.empty()) chain += " tremolo" + Number(t[0]) + Number(t[1]);
    if (const auto e = step.Numbers("echo", 2, {}); !e.empty())
        chain += " echo 0.8 0.8" + Number(e[0] * 1000) + Number(e[1]);
    if (step.Has("phaser")) chain += " phaser 0.8 0.74 3 0.4" + Number(step.Number("phaser", 0.5)) + " -t";
    return chain;
}

class Sound {
public:
    Sound(const std::string& recipe, std::string out) : _recipe(recipe), _out(std::move(out)) {}

    void Build() {
        const Step* mix = nullptr;
        const std::vector<Step> steps = art::ReadRecipe(_recipe);
        for (const Step& step : steps) {
            if (mix) step.Fail("mix must be the last step");
            if (step.verb == "part") {
                _in = Rounds(step, "in");
                _deep = Rounds(step, "deep");
            } else if (step.verb == "tone" || step.verb == "noise")
                AddLayers(step);
            else if (step.verb == "mix")
                mix = &step;
            else
                step.Fail("there is no step \"" + step.verb + "\"");
            if (!mix) step.CheckAllRead();
        }
        if (_layers.empty()) throw art::RecipeError(_recipe, 1, "makes no sound");
        Finish(mix ? *mix : Step{});
        for (int i = 0; i < _files; ++i) CheckWhole(File(i));
        CheckWhole(_out);
    }

    ~Sound() {
        for (int i = 0; i < _files; ++i) std::remove(File(i).c_str());
    }

private:
    std::string File(int index) const { return _out + "." + std::to_string(index) + ".wav"; }

    // On a full disk sox complains, and reports success. The complaint would find no room there, either.
    void Sox(const std::string& arguments, const Step& step) {
        FILE* sox = popen(("sox -V1 -R " + arguments + " 2>&1").c_str(), "r");
        if (!sox) step.Fail("sox cannot be started");
        std::string complaint;
        for (int letter; (letter = std::fgetc(sox)) != EOF;) complaint += char(letter);
        if (pclose(sox) != 0 || complaint.find(" FAIL ") != complaint.npos) step.Fail(complaint);
    }

    // When there is no room for a file's end only, sox says nothing.
    static void CheckWhole(const std::string& file) {
        std::ifstream in(file, std::ios::binary);
        const std::string bytes(std::istreambuf_iterator<char>(in), {});
        const auto byte = [&](size_t at) { return at < bytes.size() ? size_t(uint8_t(bytes[at])) : 0; };
        size_t end = 8 + byte(4) + (byte(5) << 8) + (byte(6) << 16) + (byte(7) << 24);
        if (file.ends_with(".ogg")) {
            const size_t page = bytes.rfind("OggS"), parts = byte(page + 26);
            const bool isLast = page != std::string::npos && (byte(page + 5) & 4);
            end = isLast ? page + 27 + parts : 0;
            for (size_t i = 0; isLast && i < parts; ++i) end += byte(page + 27 + i);
        }
        if (bytes.empty() || end != bytes.size()) throw std::runtime_error(file + ": cannot be written whole");
    }

    static std::vector<int> Rounds(const Step& step, const std::string& name) {
        if (!step.Has(name)) return {};
        const std::string list = step.Text(name);
        const std::vector<double> rounds = step.Numbers(name, 1 + std::count(list.begin(), list.end(), ','), {});
        return {rounds.begin(), rounds.end()};
    }

    static bool Holds(const std::vector<int>& rounds, int round) {
        return std::find(rounds.begin(), rounds.end(), round) != rounds.end();
    }

    void AddLayers(const Step& step) {
        AddLayers(step, 1);
        if (!_deep.empty() && step.verb == "tone") AddLayers(step, 0.5);
    }

    void AddLayers(const Step& step, double octave) {
        static const std::string waves = " sine triangle square sawtooth pluck ", noises = " white pink brown ";
        const bool noise = step.verb == "noise";
        const std::string kind = step.FirstWord();
        if ((noise ? noises : waves).find(" " + kind + " ") == std::string::npos)
            step.Fail("there is no " + step.verb + " \"" + kind + "\"");
        const double length = step.Number("length", 0.3), attack = step.Number("attack", 0.005),
                     release = step.Number("release", length * 0.7), pitch = step.Number("pitch", 440) * octave,
                     to = step.Has("to") ? step.Number("to", 0) * octave : pitch;
        if (length <= 0 || length > 120 || attack + release > length + 1e-6)
            step.Fail("attack and release must fit into the length");
        std::vector<double> chord{1};
        if (step.Has("chord")) {
            const std::string voices = step.Text("chord");
            chord = step.Numbers("chord", 1 + std::count(voices.begin(), voices.end(), ','), {});
        }
        const std::string shape = Filters(step) + " fade h" + Number(attack) + Number(length) + Number(release) +
                                  " vol" + Number(step.Number("volume", 0.5) * 0.25);
        const int each = int(step.Number("each", 1));
        for (int repeat = 0; repeat < each; ++repeat)
            for (const double voice : noise ? std::vector<double>{1} : chord) {
                std::string synth = " synth" + Number(length) + " " + kind + (noise ? "noise" : "");
                if (!noise) {
                    synth += Number(pitch * voice);
                    // sox glides evenly in pitch with "/", but only sines may fall that way: the others would stand
                    // still.
                    if (to != pitch) synth += (to < pitch && kind != "sine" ? ":" : "/") + Number(to * voice).substr(1);
                }
                const double start = step.Number("at", 0) + repeat * step.Number("every", length);
                _layers.push_back({_files++, octave < 1, _in, noise ? std::vector<int>() : _deep});
                Sox("-n -r " + std::to_string(Rate) + " -c 1 -b 32 '" + File(_layers.back().file) + "'" + synth +
                        shape + " pad" + Number(start),
                    step);
            }
    }

    // What sounds in one of the rounds, as a file that begins where the round does.
    std::string Round(const Step& mix, int number, double length) {
        std::string inputs;
        int count = 0;
        for (const Layer& layer : _layers)
            if ((layer.in.empty() || Holds(layer.in, number)) && layer.isDeep == Holds(layer.deep, number)) {
                inputs += " -v 1 '" + File(layer.file) + "'";
                ++count;
            }
        if (!count) mix.Fail("nothing sounds in round " + std::to_string(number));
        const std::string file = File(_files++);
        Sox((count > 1 ? "-m" : "") + inputs + " -e floating-point -b 32 '" + file + "' pad" +
                Number((number - 1) * length),
            mix);
        return file;
    }

    void Finish(const Step& mix) {
        const double round = mix.Number("round", 0);
        const int rounds = int(mix.Number("rounds", 1));
        std::string inputs;
        for (int number = 1; number <= rounds; ++number) inputs += " -v 1 '" + Round(mix, number, round) + "'";
        std::string chain = " highpass 24" + Filters(mix);
        if (mix.Has("tail")) chain.insert(0, " pad 0" + Number(mix.Number("tail", 0)));
        if (mix.Has("reverb")) {
            const bool wide = mix.Word("wide");
            chain += (wide ? " remix 1 1 reverb" : " reverb") + Number(mix.Number("reverb", 0)) + " 40 70" +
                     (wide ? " 100" : "");
        }
        const double loop = mix.Number("loop", 0);
        const std::string end = " gain -n" + Number(mix.Number("peak", -2));
        mix.CheckAllRead();
        const std::string whole = File(_files++);
        Sox((rounds > 1 ? "-m" : "") + inputs + " -b 32 '" + whole + "'" + chain + " gain -n -6", mix);
        if (round > 0) {
            const std::string first = File(_files++), rest = File(_files++), cut = Number(round * rounds);
            Sox("'" + whole + "' '" + first + "' trim 0" + cut, mix);
            Sox("'" + whole + "' '" + rest + "' trim" + cut, mix);
            Sox("-m -v 1 '" + first + "' -v 1 '" + rest + "' -b 16 '" + _out + "'" + end, mix);
            return;
        }
        if (loop <= 0) {
            Sox("'" + whole + "' -b 16 '" + _out + "'" + end, mix);
            return;
        }
        // The start, faded in, lies over the end, faded out; what follows the start then follows the end as well. Both
        // are joined at their ends, turned round.
        const std::string body = File(_files++), start = File(_files++);
        Sox("'" + whole + "' '" + body + "' trim" + Number(loop) + " reverse fade t" + Number(loop), mix);
        Sox("'" + whole + "' '" + start + "' trim 0" + Number(loop) + " fade t" + Number(loop) + " reverse", mix);
        Sox("-m -v 1 '" + body + "' -v 1 '" + start + "' -b 16 '" + _out + "' reverse" + end, mix);
    }

    struct Layer {
        int file;
        bool isDeep;
        std::vector<int> in, deep; // rounds; `in` is empty for all of them
    };

    std::string _recipe, _out;
    std::vector<Layer> _layers;
    std::vector<int> _in, _deep; // of the present part
    int _files = 0;
};

} // namespace

int main(int count, char** args) {
    if (count != 3) {
        std::fprintf(stderr, "usage: soundsmith RECIPE OUT\n");
        return 2;
    }
    try {
        // Relative, since the shell gets it in quotes: the project may lie in a folder with an apostrophe.
        Sound(args[1], std::filesystem::proximate(args[2]).string()).Build();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
